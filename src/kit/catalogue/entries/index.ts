export { badge } from './badge';
export { button } from './button';
export { icon } from './icon';
