import { Component } from '@angular/core';
import { EditViewUserDetailsComponent } from './edit-view-user-details';
import { UserDetailsSession } from './user-details-session';

/** The details of a user at an address of their own, where nobody is chosen. */
@Component({
  selector: 'app-user-details-page',
  imports: [EditViewUserDetailsComponent],
  providers: [UserDetailsSession],
  template: '<app-edit-view-user-details />',
})
export class UserDetailsPage {}
