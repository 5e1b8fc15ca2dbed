import { FeatureFlagDirective } from './feature-flag-directive';
import { SetAppointmentsCountDirective } from './set-appointments-count-directive';
import { UnsetActiveDirective } from './unset-active-directive';

/** What templates can attach to elements. */
export const elementBehaviours = [FeatureFlagDirective, SetAppointmentsCountDirective, UnsetActiveDirective] as const;
