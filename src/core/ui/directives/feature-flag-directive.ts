import { Directive, TemplateRef, ViewContainerRef, effect, inject, input, untracked } from '@angular/core';
import type { VendorFeature } from '../../records/users';
import { FeatureService } from '../../state/stored/feature-service';

/** Draws a part of a template only for organizations that have a feature, or with a leading "!" that lack it. */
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
      // Neither an empty flag nor features that are still unknown decide anything.
      if (isEnabled === undefined) return;
      untracked(() => {
        if (isEnabled === flag!.startsWith('!')) place.clear();
        else if (!place.length) place.createEmbeddedView(part);
      });
    });
  }
}
