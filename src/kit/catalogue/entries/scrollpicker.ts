import { html } from 'lit';
import '../../pickers/datepicker/vx-datepicker';
import '../../pickers/timepicker/vx-timepicker';
import type { Entry } from '../entry';

/** The scrolling columns fill the window, so they show once one of these fields is pressed. */
export const scrollpicker: Entry = {
  name: 'scrollpicker',
  draw: () => html`
    <p><vx-datepicker label="Date" responsive="true" scrollpicker="true" value="03/10/2026"></vx-datepicker></p>
    <p><vx-timepicker label="Time" responsive h="02" m="30" s="00" am-pm="PM"></vx-timepicker></p>
  `,
};
