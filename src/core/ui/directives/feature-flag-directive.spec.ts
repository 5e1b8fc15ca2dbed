import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FeatureService } from '../../state/feature-service';
import { FeatureFlagDirective } from './feature-flag-directive';

@Component({
  selector: 'app-test-page',
  imports: [FeatureFlagDirective],
  template: `<b *appFeatureFlag="flag()">part</b>`,
})
class TestPage {
  readonly flag = signal<string | null>('ovel');
}

describe('appFeatureFlag', () => {
  async function setUp() {
    const checks: { feature: string; answer: (isEnabled: boolean) => void; fail: (error: Error) => void }[] = [];
    const isFeatureEnabled = (feature: string) =>
      new Promise<boolean>((answer, fail) => checks.push({ feature, answer, fail }));
    TestBed.configureTestingModule({ providers: [{ provide: FeatureService, useValue: { isFeatureEnabled } }] });
    const fixture = TestBed.createComponent(TestPage);
    const shown = async () => {
      await new Promise((resolve) => setTimeout(resolve));
      await fixture.whenStable();
      return fixture.nativeElement.textContent as string;
    };
    const change = async (flag: string | null) => {
      fixture.componentInstance.flag.set(flag);
      await fixture.whenStable();
    };
    await fixture.whenStable();
    return { checks, shown, change };
  }

  it('draws its part once, for organizations that have the feature', async () => {
    const { checks, shown, change } = await setUp();
    expect(await shown()).toBe('');
    checks[0]!.answer(true);
    expect(await shown()).toBe('part');
    await change('remote');
    checks[1]!.answer(true);
    expect(await shown()).toBe('part');
    await change('!remote');
    expect(checks[2]!.feature).toBe('remote');
    checks[2]!.answer(true);
    expect(await shown()).toBe('');
    await change('!ovel');
    checks[3]!.answer(false);
    expect(await shown()).toBe('part');
  });

  it('lets the newest flag decide and nothing change by a failed check or an empty flag', async () => {
    const { checks, shown, change } = await setUp();
    await change('!ovel');
    checks[1]!.answer(true);
    checks[0]!.answer(true);
    expect(await shown()).toBe('');
    await change('remote');
    checks[2]!.answer(true);
    expect(await shown()).toBe('part');
    await change('ovel');
    checks[3]!.fail(new Error('unknown'));
    await change(null);
    expect([await shown(), checks.length]).toEqual(['part', 4]);
  });
});
