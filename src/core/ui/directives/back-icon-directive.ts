import { Directive, inject } from '@angular/core';
import { CommonService } from '../../state/frame/common-service';

/** Makes an icon the way back in the access bar of a phone. */
@Directive({
  selector: 'vx-icon[appBackIcon]',
  host: {
    slot: 'left',
    id: 'back-button',
    button: '',
    icon: 'arrow-left',
    'aria-label': 'Back',
    '(click)': 'common.triggerBackButtonClick()',
  },
})
export class BackIconDirective {
  protected readonly common = inject(CommonService);
}
