import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Bars } from '../state/frame/bar';
import { PageBarDirective } from './page-bar';

@Component({
  selector: 'app-record',
  imports: [PageBarDirective],
  template: `<ng-container *appPageBar="'RECORD'; menu: false; id: 'editAccessBar'" />`,
})
class Record {}

@Component({
  imports: [PageBarDirective, Record],
  template: `
    @if (isRecordOpen()) {
      <app-record />
    }
    <ng-container *appPageBar="title(); bell: true" />
  `,
})
class Page {
  readonly isRecordOpen = signal(true);
  readonly title = signal('LIST (1)');
}

it('shows the innermost bar as long as its part of the page is open', async () => {
  const fixture = TestBed.createComponent(Page);
  const bar = TestBed.inject(Bars).shown;
  const shown = async (): Promise<unknown> => {
    await fixture.whenStable();
    const { title, id, hasMenu, hasBell } = bar()!;
    return [title(), id(), hasMenu(), hasBell()];
  };
  expect(await shown()).toEqual(['RECORD', 'editAccessBar', false, false]);
  fixture.componentInstance.isRecordOpen.set(false);
  fixture.componentInstance.title.set('LIST (2)');
  expect(await shown()).toEqual(['LIST (2)', undefined, true, true]);
  fixture.componentInstance.isRecordOpen.set(true);
  expect(((await shown()) as unknown[])[0]).toBe('RECORD');
  fixture.destroy();
  expect(bar()).toBeUndefined();
});
