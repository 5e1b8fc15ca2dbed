import { DestroyRef, Directive, type OnChanges, TemplateRef, ViewContainerRef, inject, input } from '@angular/core';
import type { VendorFeature } from '../../records/users';
import { FeatureService } from '../../state/feature-service';

/** Draws a part of a template only for organizations that have a feature, or with a leading "!" that lack it. */
@Directive({ selector: '[appFeatureFlag]' })
export class FeatureFlagDirective implements OnChanges {
  readonly appFeatureFlag = input<string | null>();
  private readonly features = inject(FeatureService);
  private readonly part = inject(TemplateRef);
  private readonly place = inject(ViewContainerRef);
  private readonly destroyRef = inject(DestroyRef);
  private featureFlag = '';

  ngOnChanges(): void {
    const flag = this.appFeatureFlag();
    if (!flag) return;
    this.featureFlag = flag;
    // A failed check decides nothing, and the service has told the user.
    this.check(flag).catch(() => undefined);
  }

  private async check(flag: string): Promise<void> {
    const isEnabled = await this.features.isFeatureEnabled(flag.replace(/^!/, '') as VendorFeature);
    if (flag !== this.featureFlag || this.destroyRef.destroyed) return;
    if (isEnabled === flag.startsWith('!')) this.place.clear();
    else if (!this.place.length) this.place.createEmbeddedView(this.part);
  }
}
