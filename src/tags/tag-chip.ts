import { booleanAttribute, Component, input, output } from '@angular/core';
import type { TagRecord } from '../core/records/order-forms';
import { kitElements } from '../kit/angular';
import { TagConstants } from './tag-constants';

/** A tag with its tooltip. Mandatory tags are highlighted. */
@Component({
  selector: 'app-tag-chip',
  imports: [kitElements],
  template: `
    <!-- The chip ignores the pointer, so the tooltip belongs to the element around it. -->
    <span #ground>
      <vx-tag
        [id]="tag().id"
        [class]="tag().id"
        [class.mandatory]="tag().isMandatoryTag"
        [label]="tag().name || '–'"
        [removable]="removable()"
        (closed)="removed.emit()"
      />
    </span>
    @if (tag().isMandatoryTag) {
      <vx-tooltip placement="bottom" [target]="ground" [title]="mandatoryTag" [label]="tag().description" />
    } @else if (namesAll()) {
      <vx-tooltip placement="bottom" [target]="ground" [label]="tag().name" />
    }
  `,
  styles: `
    :host,
    span {
      display: block;
      min-width: 0;
      max-width: 100%;
    }
    .mandatory::part(wrapper) {
      border-color: #ea2239;
      background-color: #faccd1;
    }
  `,
  host: { role: 'listitem', '[attr.aria-description]': 'tag().isMandatoryTag ? mandatoryTag : null' },
})
export class TagChipComponent {
  readonly tag = input.required<TagRecord>();
  readonly removable = input(false, { transform: booleanAttribute });
  /** Shows the name as a tooltip for ordinary tags as well, because it may be cut off. */
  readonly namesAll = input(false, { transform: booleanAttribute });
  readonly removed = output<void>();

  protected readonly mandatoryTag = TagConstants.UIInputLabels.MANDATORY_TAG_TOOLTIP_LABEL;
}
