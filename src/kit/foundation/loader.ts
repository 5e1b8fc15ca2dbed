// Icons draw badges and badges draw icons. Whoever draws one of them imports this file, so that neither imports the other.
import './badge/vx-badge';
import './icon/vx-icon';
