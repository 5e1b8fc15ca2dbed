import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { catchError, map, of } from 'rxjs';
import { UserService } from '../core/clients/user-service';
import { HealthSpecialistRoute } from '../core/records/routes';
import { UserRole } from '../core/records/users';
import { StoredState } from '../core/stored/stored-state';
import { kitElements } from '../kit/angular';
import { hasStoredPlace } from '../maps/stored-place';

/** Tells specialists without offers if there can be none, because their record lacks what requests are offered by. */
@Component({
  selector: 'app-missing-for-offers',
  imports: [RouterLink, kitElements],
  template: `
    @if (missing()?.place) {
      <div>
        Requests are offered to you once it is known where you work from.
        <a class="link" [routerLink]="'../' + address">Set your location</a>
      </div>
    }
    @if (missing()?.procedures) {
      <div>
        Requests are offered to you once it is known what you do. Ask an administrator to link your procedures to you.
        Then open this page again.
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
export class MissingForOffersComponent {
  protected readonly address = HealthSpecialistRoute.SET_LOCATION;
  protected readonly missing = toSignal(
    inject(UserService)
      .getUserByID(inject(StoredState).user()?.id ?? '', UserRole.HealthSpecialist)
      .pipe(
        map(({ data }) => ({ place: !hasStoredPlace(data), procedures: !data.procedures?.length })),
        catchError(() => of(undefined)),
      ),
  );
}
