export class TagConstants {
  static readonly UIInputLabels = {
    TAG_NAME: 'Enter the tag name (only alphanumeric)',
    TAG_DESCRIPTION: 'Enter the tag description here',
    MANDATORY_TAG: 'This is a mandatory tag',
    ADD_BUTTON: 'Add',
    MANDATORY_TAG_TOOLTIP_LABEL: 'Mandatory Tag',
    EXISTING_TAG: 'This tag name already exists',
  } as const;
}
