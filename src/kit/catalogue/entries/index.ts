export { badge } from './badge';
export { button } from './button';
export { icon } from './icon';
export { menuItem } from './menu-item';
export { tooltip } from './tooltip';
