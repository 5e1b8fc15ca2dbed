/** What the pages of the weekly hours say. */
export const AvailabilityMessages = {
  ErrorConstants: {
    MandatoryField: 'This is a mandatory field',
    StartTimeLessThanEndTime: 'Start time must be less than end time',
    EndsNextDay: 'End at 12:00 AM, and enter the rest on the next day',
    OverlappingSlot: 'This time slot is overlapping with existing time slots',
  },
  Disclaimer: {
    SpecificDayDisclaimer: 'This will replace your existing availability setting for the selected date',
    FirstDayDisclaimer:
      'Once this day is saved, you will be unavailable on the other days of its week until they have hours.',
    WeeklyHoursDisclaimer: 'Define your availability for the entire week. These hours count for the chosen week only.',
  },
  Saved: 'Availability updated successfully',
  Conflict:
    'A service request is already assigned to you for the following date and time: \n {0} \n You cannot change your availability for this slot, but you can extend it.',
} as const;
