import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router } from '@angular/router';
import { type FrameData, RouteFrame } from './route-frame';

describe('RouteFrame', () => {
  const route: { firstChild?: { snapshot: { data: FrameData } } } = {};
  let frame: RouteFrame;

  const open = (data: FrameData) => {
    route.firstChild = { snapshot: { data } };
    frame.handleNavigation();
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideRouter([]), RouteFrame, { provide: ActivatedRoute, useValue: route }],
    });
    frame = TestBed.inject(RouteFrame);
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
