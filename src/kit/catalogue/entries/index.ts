export { badge } from './badge';
export { button } from './button';
export { icon } from './icon';
export { menuItem } from './menu-item';
export { modal } from './modal';
export { tooltip } from './tooltip';
