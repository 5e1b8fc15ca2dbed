import { CommonModule } from '@angular/common';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { ComponentWrapperComponent } from './component-wrapper';
import { CustomModalComponent } from './dialogs/custom-modal';
import { LostEditsQuestionComponent } from './dialogs/lost-edits-question';
import { UnsavedAlertModalComponent } from './dialogs/unsaved-alert-modal';
import { elementBehaviours } from './directives/element-behaviours';
import { FieldDirective } from './field-marks';
import { NotificationElementComponent } from './notification-element';
import { displayTransforms } from './pipes/display-transforms';

/** What every page builds on, for the `imports` of a component; the kit's elements come with `kitElements`. */
export const sharedComponents = [
  CommonModule,
  FormsModule,
  ReactiveFormsModule,
  RouterLink,
  ComponentWrapperComponent,
  CustomModalComponent,
  FieldDirective,
  NotificationElementComponent,
  LostEditsQuestionComponent,
  UnsavedAlertModalComponent,
  ...elementBehaviours,
  ...displayTransforms,
] as const;
