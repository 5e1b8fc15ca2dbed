import { Component, computed, input } from '@angular/core';
import { statusQueryText } from '../../core/records/service-request-status';

/** The mark before the text of a status: a dial that fills as the request moves on, or a disk for how it ended. */
@Component({
  selector: 'app-status-mark',
  template: '',
  styleUrl: './status-mark.css',
  host: { 'aria-hidden': 'true', '[attr.data-status]': 'key()' },
})
export class StatusMarkComponent {
  /** In any written form; "Escalated" too. */
  readonly status = input.required<string>();
  protected readonly key = computed(() => statusQueryText(this.status()));
}
