import { Component } from '@angular/core';
import { EnrolmentComponent } from '../../users/own/enrolment';
import { EnrolmentFrameComponent } from './enrolment-frame';

@Component({
  selector: 'app-enrolment-page',
  imports: [EnrolmentComponent, EnrolmentFrameComponent],
  template: '<app-enrolment-frame><app-enrolluser /></app-enrolment-frame>',
  styles: ':host { display: contents; }',
})
export class EnrolmentPage {}
