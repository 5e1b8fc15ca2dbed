import { Pipe, type PipeTransform } from '@angular/core';

/** One part of a stored time ("09:30 AM", "09:30:AM" or "09:30:00:AM"), as it stands there. */
@Pipe({ name: 'setValueInTimePicker' })
export class SetValueInTimePickerPipe implements PipeTransform {
  transform(time: string | null | undefined, part: 'hours' | 'minutes' | 'amPm'): string | undefined {
    if (!time) return undefined;
    const pieces = time.split(':');
    const [minutes, amPm] =
      pieces.length === 2 ? pieces[1]!.split(' ') : [pieces[1], pieces[pieces.length === 4 ? 3 : 2]];
    return { hours: pieces[0], minutes, amPm }[part];
  }
}
