import type { TemplateRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router } from '@angular/router';
import { SharedDataService } from '../../core/state/frame/shared-data-service';
import { type FrameData, RouteFrame } from './route-frame';

const template = (name: string) => name as unknown as TemplateRef<unknown>;

describe('RouteFrame', () => {
  const route: { firstChild?: { snapshot: { data: FrameData } } } = {};
  let frame: RouteFrame;
  let shared: SharedDataService;

  const open = (data: FrameData) => {
    route.firstChild = { snapshot: { data } };
    frame.handleNavigation();
  };
  const shown = () => [shared.mobileHeaderTitle.state, shared.mobileAccessBarSlot.state];

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideRouter([]), RouteFrame, { provide: ActivatedRoute, useValue: route }],
    });
    frame = TestBed.inject(RouteFrame);
    shared = TestBed.inject(SharedDataService);
    frame.templates = { menu: template('menu'), back: template('back') };
  });

  it('leaves a page the icons that it has put into the bar, until another page opens', () => {
    open({ title: 'REQUESTS', activeTab: 'requests' });
    shared.mobileHeaderTitle.updateState('REQUESTS (3)');
    frame.onWidthChange(900);
    expect(shown()).toEqual(['REQUESTS', template('menu')]);

    open({ title: 'PROFILE', accessBarSlotType: 2 });
    expect(shown()).toEqual(['PROFILE', null]);
    shared.mobileAccessBarSlot.updateState(template('edit'));
    frame.onWidthChange(700);
    frame.handleNavigation();
    expect(shown()).toEqual(['PROFILE', template('edit')]);

    open({ accessBarSlotType: 1 });
    expect(shown()).toEqual(['Orvanta', template('back')]);
  });

  it('leads back to the parent, else to the last tab, else to the dashboard', () => {
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    for (const data of [{ title: 'HELP' }, { activeTab: 'requests' }, { title: 'HELP' }, { parentRoute: 'settings' }]) {
      open(data);
      frame.handleBackButtonClick();
    }
    expect(navigate.mock.calls.map(([[target]]) => target)).toEqual(['dashboard', 'requests', 'requests', 'settings']);
  });
});
