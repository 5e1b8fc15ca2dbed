import { html } from 'lit';
import '../../pickers/timepicker/vx-timepicker';
import type { Entry } from '../entry';

export const timepicker: Entry = {
  name: 'timepicker',
  draw: () => html`
    <p><vx-timepicker label="Start Time" mandatory mini h="02" m="30" am-pm="PM"></vx-timepicker></p>
    <p><vx-timepicker label="Empty" hint="Hours, minutes and seconds"></vx-timepicker></p>
    <p><vx-timepicker label="24 hours" clock-format="24-hour" h="14" m="30" s="00" success></vx-timepicker></p>
    <p>
      <vx-timepicker
        label="Error"
        mini
        h="02"
        m="30"
        am-pm="PM"
        error
        error-message="The end lies before the start"
      ></vx-timepicker>
    </p>
    <p><vx-timepicker label="Disabled" mini h="02" m="30" am-pm="PM" disabled></vx-timepicker></p>
    <vx-timepicker label="Condensed" mini condensed h="02" m="30" am-pm="PM"></vx-timepicker>
  `,
};
