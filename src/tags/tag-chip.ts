import { booleanAttribute, Component, input, output } from '@angular/core';
import type { TagRecord } from '../core/records/order-forms';
import { UiKitModule } from '../kit/angular';
import { TagConstants } from './tag-constants';

/** A tag with its tooltip; mandatory ones stand out. */
@Component({
  selector: 'app-tag-chip',
  imports: [UiKitModule],
  template: `
    <!-- The chip lets the pointer through, so the tooltip belongs to what lies beneath it. -->
    <span #ground [attr.aria-description]="tag().isMandatoryTag ? mandatoryTag : null">
      <vx-tag
        [id]="tag().id"
        [class]="tag().id"
        [class.mandatory]="tag().isMandatoryTag"
        [label]="tag().name"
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
  host: { role: 'listitem' },
})
export class TagChipComponent {
  readonly tag = input.required<TagRecord>();
  readonly removable = input(false, { transform: booleanAttribute });
  /** Ordinary tags have a tooltip too, with their name, which may be cut off. */
  readonly namesAll = input(false, { transform: booleanAttribute });
  readonly removed = output<void>();

  protected readonly mandatoryTag = TagConstants.UIInputLabels.MANDATORY_TAG_TOOLTIP_LABEL;
}
