import { Component } from '@angular/core';

/** What the marks of the calendar's days mean. */
@Component({
  selector: 'app-calendar-legend',
  template: `
    <ul>
      <li class="available">Available</li>
      <li class="partially-available">Partially Available</li>
      <li class="unavailable"><s aria-hidden="true">12</s>Unavailable</li>
      <li class="occupied">Appointments Scheduled</li>
    </ul>
  `,
  styles: `
    ul {
      display: flex;
      flex-direction: column;
      gap: 0.25rem;
      margin: 0;
      padding: 0;
      color: var(--text-secondary);
      font: var(--body-1);
      list-style: none;
    }
    li::before {
      content: '';
      display: inline-block;
      box-sizing: border-box;
      width: 0.75rem;
      height: 0.75rem;
      margin-right: 0.5rem;
      border: 0.0625rem solid rgb(var(--ui-0));
      border-radius: 0.125rem;
      background: rgba(var(--ui-0), 0.18);
      vertical-align: -0.0625rem;
    }
    .partially-available::before {
      border-color: rgb(var(--functional-yellow));
      background: rgba(var(--functional-yellow), 0.32);
    }
    .unavailable::before {
      content: none;
    }
    s {
      display: inline-block;
      width: 1.25rem;
      font: var(--body-2);
    }
    .occupied::before {
      width: 0.25rem;
      height: 0.25rem;
      margin: 0 0.75rem 0 0.25rem;
      border: 0.125rem solid rgb(var(--ui-2));
      border-radius: 50%;
      vertical-align: 0.1875rem;
    }
    @media (forced-colors: active) {
      .partially-available::before {
        border-style: dotted;
      }
    }
  `,
})
export class CalendarLegendComponent {}
