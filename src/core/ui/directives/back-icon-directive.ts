import { Directive, inject, input } from '@angular/core';
import { UserRole } from '../../records/users';
import { SharedSignals } from '../../state/frame/shared-signals';
import { StoredState } from '../../state/stored/stored-state';

/** Makes an icon the way back in the bar of a narrow window. Each frame has a way, and an id, of its own for it. */
@Directive({
  selector: 'vx-icon[appBackIcon]',
  host: {
    slot: 'left',
    button: '',
    icon: 'arrow-left',
    'aria-label': 'Back',
    '[id]': 'id()',
    '(click)': 'signals.triggerBackButtonClick()',
  },
})
export class BackIconDirective {
  private readonly isSpecialist = inject(StoredState).user()?.role === UserRole.HealthSpecialist;
  readonly id = input(this.isSpecialist ? 'back-button' : 'goBack');
  protected readonly signals = inject(SharedSignals);
}
