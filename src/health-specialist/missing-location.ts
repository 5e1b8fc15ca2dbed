import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { catchError, map, of } from 'rxjs';
import { UserService } from '../core/clients/user-service';
import { HealthSpecialistRoute } from '../core/records/routes';
import { UserRole } from '../core/records/users';
import { StoredState } from '../core/state/stored/stored-state';
import { kitElements } from '../kit/angular';
import { hasStoredPlace } from '../maps/stored-place';

/** Tells specialists without offers if that is because nobody knows where they are. */
@Component({
  selector: 'app-missing-location',
  imports: [RouterLink, kitElements],
  template: `
    @if (isMissing()) {
      <div>
        Requests are offered to you once it is known where you work from.
        <a class="link" [routerLink]="'../' + address">Set your location</a>
      </div>
    }
  `,
  styleUrl: '../core/ui/link.css',
  styles: `
    div {
      padding-block: 1rem;
    }
  `,
})
export class MissingLocationComponent {
  protected readonly address = HealthSpecialistRoute.SET_LOCATION;
  protected readonly isMissing = toSignal(
    inject(UserService)
      .getUserByID(inject(StoredState).user()?.id ?? '', UserRole.HealthSpecialist)
      .pipe(
        map(({ data }) => !hasStoredPlace(data)),
        catchError(() => of(false)),
      ),
  );
}
