import { Directive, TemplateRef, ViewContainerRef, effect, inject, input, untracked } from '@angular/core';
import type { VendorFeature } from '../../records/users';
import { FeatureService } from '../../session/feature-service';

/** Shows a part of a template only if the organization has a feature, or with a leading "!" only if it lacks it. */
@Directive({ selector: '[appFeatureFlag]' })
export class FeatureFlagDirective {
  readonly appFeatureFlag = input<string | null>();

  constructor() {
    const features = inject(FeatureService);
    const part = inject<TemplateRef<unknown>>(TemplateRef);
    const place = inject(ViewContainerRef);
    effect(() => {
      const flag = this.appFeatureFlag();
      const isEnabled = flag ? features.has(flag.replace(/^!/, '') as VendorFeature) : undefined;
      // The flag is empty, or the features are not known yet: leave everything as it is.
      if (isEnabled === undefined) return;
      untracked(() => {
        if (isEnabled === flag!.startsWith('!')) place.clear();
        else if (!place.length) place.createEmbeddedView(part);
      });
    });
  }
}
