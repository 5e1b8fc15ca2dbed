import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { VendorFeature } from '../../records/users';
import { FeatureService } from '../../session/feature-service';
import { FeatureFlagDirective } from './feature-flag-directive';

@Component({
  selector: 'app-test-page',
  imports: [FeatureFlagDirective],
  template: `<b *appFeatureFlag="flag()">part</b>`,
})
class TestPage {
  readonly flag = signal<string | null>('ovel');
}

it('draws a part for organizations that have its feature, as soon as their features are known', async () => {
  const known = signal<VendorFeature[] | undefined>(undefined);
  const has = (feature: VendorFeature) => known()?.includes(feature);
  TestBed.configureTestingModule({ providers: [{ provide: FeatureService, useValue: { has } }] });
  const fixture = TestBed.createComponent(TestPage);
  const shown: string[] = [];
  for (const [flag, features] of [
    ['ovel', undefined],
    ['ovel', ['ovel']],
    ['!ovel', ['ovel']],
    ['!ovel', ['remote']],
    [null, ['ovel']],
    ['ovel', ['remote']],
    ['!remote', undefined],
  ] as const) {
    fixture.componentInstance.flag.set(flag);
    known.set(features && [...features]);
    await fixture.whenStable();
    shown.push((fixture.nativeElement as HTMLElement).textContent);
  }
  expect(shown).toEqual(['', 'part', '', 'part', 'part', '', '']);
});
