/** What the user fills in, as CSS finds it. */
export const fields = [
  'input, textarea, select',
  'vx-checkbox, vx-datepicker, vx-dropdown, vx-input-number, vx-input-text, vx-radio-button, vx-search, vx-tag, vx-timepicker',
].join();
