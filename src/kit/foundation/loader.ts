// Icons contain badges and badges contain icons. Import this file to use either, so that they need not import each
// other.
import './badge/vx-badge';
import './icon/vx-icon';
