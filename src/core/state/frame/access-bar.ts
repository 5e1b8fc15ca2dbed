/** One icon of the phone's access bar. */
export class AccessBarIcon {
  /** The id of the icon's element, and the command that a tap gives. */
  id = '';
  /** Without a name no glyph is drawn. */
  iconName = '';
  isDisabled = false;
  routerLink?: string;
}

/** What the access bar at the top of a phone shows. Whoever builds it anew takes back the second icon and the hiding. */
export class AccessBar {
  title?: string;
  leftIcon?: AccessBarIcon;
  rightIcon?: AccessBarIcon;
  rightIcon2?: AccessBarIcon | null;
  hideRightIcon?: boolean;
}
