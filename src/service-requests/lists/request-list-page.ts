import { Directive, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

/** A page that lists service requests. The subclasses provide the `RequestSession` and hold the list. */
@Directive()
export abstract class RequestListPage {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);

  protected createOrder(): void {
    void this.router.navigate(['../createorder'], { relativeTo: this.route });
  }
}
