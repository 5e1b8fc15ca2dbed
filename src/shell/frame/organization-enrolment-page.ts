import { Component } from '@angular/core';
import { VendorOrganizationComponent } from '../../users/organizations/vendor-organization';
import { EnrolmentFrameComponent } from './enrolment-frame';

/** The profile of an organization that has still to be completed. */
@Component({
  selector: 'app-organization-enrolment-page',
  imports: [EnrolmentFrameComponent, VendorOrganizationComponent],
  template: '<app-enrolment-frame><app-vendor-organization /></app-enrolment-frame>',
  styles: ':host { display: contents; }',
})
export class OrganizationEnrolmentPage {}
