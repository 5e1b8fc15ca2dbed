/*
 * Scrolls a box of 20 entries, changes the list through a signal and compares where an entry
 * stands in the window before and after. Each change waits for rendering and then for one
 * animation frame, by which the correction must have happened.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { KeepsPlaceDirective } from './keeps-place-directive';

@Component({
  selector: 'app-test-page',
  imports: [KeepsPlaceDirective],
  template: `
    <div style="height: 100px; overflow: auto; overflow-anchor: none">
      <ul appKeepsPlace style="margin: 0">
        @for (name of names(); track name) {
          <li [id]="name" style="height: 40px"></li>
        }
      </ul>
    </div>
  `,
})
class TestPage {
  readonly names = signal(Array.from({ length: 20 }, (_, index) => `entry-${index}`));
}

it('keeps what is read in its place where the browser does not, until somebody scrolls', async () => {
  // Stubbed before the page is created, so that a directive that asks on construction is told no.
  vi.spyOn(CSS, 'supports').mockReturnValue(false);
  const fixture = TestBed.createComponent(TestPage);
  const { names } = fixture.componentInstance;
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const scroller = (fixture.nativeElement as HTMLElement).querySelector('div')!;
  const top = (id: string) => document.getElementById(id)!.getBoundingClientRect().top;
  const draw = async (change: (names: string[]) => string[]) => {
    names.update(change);
    await fixture.whenStable();
    await new Promise(requestAnimationFrame);
  };
  scroller.scrollTop = 410;
  const [tenth, eleventh] = [top('entry-10'), top('entry-11')];

  await draw((all) => ['new', 'newer', ...all]);
  expect(top('entry-10')).toBe(tenth);
  // Entry-11 stood 30 pixels below the box's top (440 - 410). Two new entries move it to 520, and
  // three removals to 400, so scrollTop has to go from 410 to 490 and then to 370.
  await draw((all) => all.filter((name) => !['new', 'entry-3', 'entry-10'].includes(name)));
  expect(top('entry-11')).toBe(eleventh);

  names.update((all) => ['newest', ...all]);
  await fixture.whenStable();
  // Scrolls after rendering but before the frame: this position has to win over a pending
  // correction.
  scroller.scrollTop = 0;
  await new Promise(requestAnimationFrame);
  expect(scroller.scrollTop).toBe(0);
});
