import { Component, viewChild } from '@angular/core';
import { EnrolmentComponent } from '../../users/own/enrolment';
import type { PageWithChanges } from '../../core/state/editing/open-pages';
import { EnrolmentFrameComponent } from './enrolment-frame';

@Component({
  selector: 'app-enrolment-page',
  imports: [EnrolmentComponent, EnrolmentFrameComponent],
  template: '<app-enrolment-frame><app-enrolluser /></app-enrolment-frame>',
  styles: ':host { display: contents; }',
})
export class EnrolmentPage implements PageWithChanges {
  private readonly form = viewChild.required(EnrolmentComponent);

  canDeactivate(): boolean {
    return this.form().canDeactivate();
  }
}
