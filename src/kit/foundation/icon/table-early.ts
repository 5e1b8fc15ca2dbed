// Written by "npm run icons" from tools/icons.tsv.
export default `
E000|calculate
E001|calendar
E003|edit
E006|filter
E00F|lock
E011|minus minimize
E014|patient
E016|patient-scheduler
E019|plus
E10F|save
E111|search
E028|studies
E02C|up up-s
E035|menu
E03A|left-s arrow-left-s arrow-line-left-s
E03B|right-s arrow-right-s arrow-line-right-s
E11D|arrow-down-s arrow-line-down-s down-s
E03C|arrow-line-up-s
E040|page
E042|more
E070|arrow-down
E074|arrow-right
E075|arrow-left arrow-line-left-l
E0D3|copy-paste
E0E5|delete
E0E6|checkmark
E0E8|scheduled time
E0E9|patient-scan
E0EB|circle-filled
E0F4|sort-custom
E167|standby
E0F8|user-avatar
E132|image
E138|logoff
E172|delete-number
E92F|timer
E91E|reset
E189|dashboard
E193|patient-add
E1A0|user
E194|maximize
EA5B|location-pin
EA5D|structured-report
E1A8|hospital
EA6A|phone
EAA7|patient-history-studies
EAEF|duration
xs:EAB5 s:EAB6 m:EAB7|open-link
E023 s:EBFA|settings
E135 s:EBF7|notification-center
E007 xs:EA9D s:EBF4|help
=information xs:E950 s:E957 m:E94F l:E957|information
=success xs:E950 s:E957 m:E94F l:E957|confirmation success
=error xs:E950 s:E957 m:E94F l:E957|error
xs:E002 s:E98D m:E98C l:E98D|cancel
=warning xs:E950 s:E957 m:E94F l:E957|warning
ED3D|label
`;
