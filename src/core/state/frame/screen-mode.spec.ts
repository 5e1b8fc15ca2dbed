import { ScreenMode } from './screen-mode';

it.each([
  [767, 'phone'],
  [768, 'tablet'],
  [1024, 'tablet'],
  [1025, 'desktop'],
])('lays out a window of %s pixels for a %s', (width, layout) => {
  const screen = new ScreenMode();
  screen.setWidth(1500);
  screen.setWidth(width);
  const { isMobileView, isTabView, isDesktopView } = screen;
  expect({ phone: isMobileView, tablet: isTabView, desktop: isDesktopView }).toEqual({
    phone: layout === 'phone',
    tablet: layout === 'tablet',
    desktop: layout === 'desktop',
  });
});
