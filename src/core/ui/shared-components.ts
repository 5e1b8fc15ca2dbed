import { CommonModule } from '@angular/common';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { elementBehaviours } from './directives/element-behaviours';
import { FieldDirective } from './field-marks';
import { displayTransforms } from './pipes/display-transforms';

/** What every page builds on, for the `imports` of a component; the kit's elements come with `UiKitModule`. */
export const SharedComponentsModule = [
  CommonModule,
  FormsModule,
  ReactiveFormsModule,
  RouterLink,
  FieldDirective,
  ...elementBehaviours,
  ...displayTransforms,
] as const;
