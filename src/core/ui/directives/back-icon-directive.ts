import { Directive, inject } from '@angular/core';
import { SharedSignals } from '../../state/frame/shared-signals';

/** Makes an icon the way back in the access bar of a phone. */
@Directive({
  selector: 'vx-icon[appBackIcon]',
  host: {
    slot: 'left',
    id: 'back-button',
    button: '',
    icon: 'arrow-left',
    'aria-label': 'Back',
    '(click)': 'signals.triggerBackButtonClick()',
  },
})
export class BackIconDirective {
  protected readonly signals = inject(SharedSignals);
}
