import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { UserRole } from '../records/users';
import { Backend } from './backend';
import { UserService } from './user-service';

/** What administrators do beside the management of single records. */
@Injectable({ providedIn: 'root' })
export class AdminSharedService {
  private readonly backend = inject(Backend);
  private readonly users = inject(UserService);

  /** The audit log as a CSV file; null when nothing has happened. */
  downLoadAuditReport(): Observable<ArrayBuffer | null> {
    return this.backend.file('user/api/Administrator/logs');
  }

  deleteSerReqAndSpecialist(role: UserRole, id: string): Observable<unknown> {
    return this.users.deleteUser(id, role);
  }
}
