import { Component } from '@angular/core';
import { EditViewUserDetailsComponent } from './edit-view-user-details';
import { UserDetailsSession } from './user-details-session';
import { UserSession } from './user-session';

/** The details of a user at an address of their own, where nobody is chosen. */
@Component({
  selector: 'app-user-details-page',
  imports: [EditViewUserDetailsComponent],
  providers: [UserDetailsSession, { provide: UserSession, useExisting: UserDetailsSession }],
  template: '<app-edit-view-user-details />',
})
export class UserDetailsPage {}
