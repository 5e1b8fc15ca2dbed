import { AddLengthPipe } from './add-length-pipe';
import { ConvertTimeZonePipe } from './convert-time-zone-pipe';
import { ConvertToDatePipe } from './convert-to-date-pipe';
import { GetDateStringPipe } from './get-date-string-pipe';
import { GetStringCountPipe } from './get-string-count-pipe';
import { MessageTimePipe } from './message-time-pipe';
import { MinuteSecondPipe } from './minute-second-pipe';
import { SearchFilterPipe } from './search-filter-pipe';
import { SetValueInTimePickerPipe } from './set-value-in-time-picker-pipe';
import { SortByPipe } from './sort-by-pipe';
import { TruncatePipe } from './truncate-pipe';

/** What templates can apply to a value on its way to the screen. */
export const displayTransforms = [
  AddLengthPipe,
  ConvertTimeZonePipe,
  ConvertToDatePipe,
  GetDateStringPipe,
  GetStringCountPipe,
  MessageTimePipe,
  MinuteSecondPipe,
  SearchFilterPipe,
  SetValueInTimePickerPipe,
  SortByPipe,
  TruncatePipe,
] as const;
