import { Component, input } from '@angular/core';
import type { TagRecord } from '../core/records/order-forms';
import { kitElements } from '../kit/angular';
import { TagChipComponent } from './tag-chip';

/** The tags that were created last. */
@Component({
  selector: 'app-recent-tags',
  imports: [kitElements, TagChipComponent],
  template: `
    <vx-text size="header-2" role="heading" aria-level="2">Recently Created Tags</vx-text>
    <div class="chips" role="list">
      @for (tag of tagsArray(); track tag.id) {
        <app-tag-chip [tag]="tag" />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
      margin-top: 0.5rem;
    }
  `,
})
export class RecentTagsComponent {
  readonly tagsArray = input<readonly TagRecord[]>([]);
}
