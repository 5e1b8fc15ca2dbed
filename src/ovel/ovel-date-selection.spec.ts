import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, type Params } from '@angular/router';
import { of } from 'rxjs';
import { OvelDateSelectionComponent } from './ovel-date-selection';
import { OvelService } from './ovel-service';

const getAppointmentDateTime = vi.fn();

async function open(query: Params = {}): Promise<ComponentFixture<OvelDateSelectionComponent>> {
  TestBed.configureTestingModule({
    providers: [
      { provide: OvelService, useValue: { getAppointmentDateTime } },
      { provide: ActivatedRoute, useValue: { queryParamMap: of(convertToParamMap(query)) } },
    ],
  });
  const fixture = TestBed.createComponent(OvelDateSelectionComponent);
  await fixture.whenStable();
  return fixture;
}

beforeEach(() => getAppointmentDateTime.mockReset().mockReturnValue(of({ data: {} })));

it.each([
  [{ token: 'Key-_1' }, ['Key-_1', '']],
  [{ token: 'a+b/c==).' }, ['a+b/c==', '']],
  [{ token: '', t: 'Key_', v: 'North-1.' }, ['Key_', 'North-1']],
  [{ t: 'Key-', v: 'North”\u200b' }, ['Key-', 'North']],
])('reads its link without what stood behind it: %o', async (query, link) => {
  await open(query);
  expect(getAppointmentDateTime).toHaveBeenCalledExactlyOnceWith(...link);
});

it('takes the screen for turned by how it is held, not by the shape of the window', async () => {
  const orientation = Object.assign(new EventTarget(), { type: 'portrait-primary' });
  vi.spyOn(screen, 'orientation', 'get').mockReturnValue(orientation as ScreenOrientation);
  const fixture = await open();
  const { classList } = fixture.nativeElement as HTMLElement;
  expect(classList).not.toContain('sideways');
  orientation.type = 'landscape-secondary';
  orientation.dispatchEvent(new Event('change'));
  await fixture.whenStable();
  expect(classList).toContain('sideways');
  vi.restoreAllMocks();
});
