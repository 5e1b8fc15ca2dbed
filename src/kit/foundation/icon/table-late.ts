// Written by "npm run icons" from tools/icons.tsv.
export default `
E100|export export-to-dvd export-plaque-results patient-export
E101|favorite rating
E102|home
E103|import
E104|layout-1x1 layout-2x1 layout-2x2 layout-3x2 layout-4x4 resize-tile-to-large resize-tile-to-small layout-1x2 layout-edit layout-5x4 layout-4x3 layout-3x3 layout-3x1 stress-layout-edit stress-layout-show layout-grid chessboard-view stress-layout-hide body-chessboard-view
EA5B|marker colon-show-marked mark-left mark-right marked patient-mark marked-region
E105|open
E106|pan
E107|patient-browser browser
E108|pause pause-circle pause-add pause-remove
E109|play
E10A|print client-printer
E10B|radiation fluoroscopy-control radiation-high radiation-filter radiation-low radiation-medium block-radiation save-to-radiation-field-center beam pet-check dose-level-one dose-level-three dose-level-two dose-level-zero pet-recon pet-viewing
E10C|redo
E10D|rotate-2d gantry-tilt-zero rotate-right rotate-to-0 rotate-text gantry-tilt gantry-tilt-left gantry-tilt-right rotate-cw-90 rotate-perpendicular rotation-stepwise-r-l-axis rotation-stepwise-cran-caud-axis rotation-stepwise-a-p-axis rotate-90-degrees table-tilting collimator-rotate-move
E10E|rotate-3d
E10F|save-as software-update
E110|scanner csi-matrix-scan scanner-settings document-scanner gantry-expand topogram scanner-search scanner-history headscanner-parked-mode ct-tarnvel-on
E112|skip-backward backward-4d previous-scene
E113|skip-forward forward-4d next-scene log-phase-forward
E114|snapshot camera store-snapshot-segment camera-enable camera-swap three-d-camera
E115|stop
E116|text
E117|undo contour-undo timepoint-undo
E118|unlock
E02C|arrow-face-up-l arrow-face-up-s arrow-up-s
E119|windowing adjust-gamma-level contrast-agent-administration-applied contrast-decrease contrast-increase contrast-optimum contrast-administration windowing-presets contrast windowing-thresholds
E11A|zoom
E11B|zoom-minus
E11C|zoom-plus sync-zoom-pan pixel-lens magnification-factor zoom-one-x zoom-three-x zoom-two-x
E03A|arrow-face-left-s arrow-face-left-l
E03B|arrow-face-right-s arrow-face-right-l
E11D|arrow-face-down-s down arrow-face-down-l
E11E|chapter bookmark
E040|document document-raw log document-format document-margins document-reject log-save
E11F|pdf
E120|grid-3d lumeral-vrt cutline-3d-draw vrt open-reconstruction-tab isolate-volume range-radial-volume vrt-thin
E121|data-correct-4d web-data-entry no-data-minimization
E122|series-create-4d mip series series-save range-radial-slice detector-series series-open minip-thin mip-thin mpr mpr-mpr mpr-thick
E123|series-split-4d layout-split-view split-horizontally split-vertically
E124|ablation-catheter-settings ablation-catheter-connection-settings structure-ablation-zone ablation-guide
E125|acquisition-note note-add
E0E8|acquisition-time
E126|acquisition-wizard wizard workflow-guided
+error E127|action-failed
E128|add-circle circle-add
E019|add-line line-add subitem-add
E129|add-needle needle-add adjust-needle injection injection-pump needle-detection-view
E12A|add-polygon polygon-add
E12B|add-rectangle
E12C|add-snapshot add-snapshot-to-finding
E12D|adjust-c-arm adjust-c-arm-3d adjust-objects adjust-virtual-stent algorithm-parameters-default fine-tuning advanced
E12E|adjustment-volume-hide
E12F|airways-measurement lung-lesion-marker airways-analyse show-breathing-curve lung lobes-edit-sync pulmonary-density lung-analytics lung-breathing-percentile lung-breathing-percentile-restart lung-lobe
E130|anatomical-background c-arm three-point-mode black-box cava-prepare convert-to csi-matrix-interpolated focus-small focus-big norvex channel-3 channel-2 channel-1 locum-circles mosdar demonstrate-visuals cr-cassette metal-artifact pat-factor-low pat-factor-medium rescue-brake-release metal-artifact-labeling cp-mode scheduled-autofill plantar clinical-trial-matching radiopaedia isocontour cutline-smooth ed-percent corner-menu-br-bounding-box mdt-postponed low-frame-rate ungroup sid top-alignment radiographic-aid quillset structure-margin corner-menu-bl-fmpr-coronal corner-menu-bl-fmpr-sagittal corner-menu-bl-fmpr-axial ab-test spot-adapt norvex-stopped receiver compression-cone
E131|angio-view cascoring-show-original change-view colon-solid-view show monitoring-viewer preview-mode two-d-view view-2d lines-show ortho-view three-d-mesh-view lesions-show show-lesions panoramic-view show-background-effect
E133|annulus-plane aortic-valve-plane user-planes in-plane-view
E134|aorta-reference-region artery-define bd-vessel-assign bd-vessel-align coronary-tree vessel-lumen-show vessel-coronary-ffr vessel-coronary-ffr-marker vessel-edit edit-vessel vascular-aorta
E136|apply-segment-orientation auto-segmentation bookmark-segment contour-copy contour-delete-all contour-delete-single contour-draw-new contour-edit contour-edit-slices contour-preview contour-redraw contour-threshold contours-compute contours-edit contours-show roi-circle roi-ellipsis roi-freehand roi-polygonal roi-rectangle resize-segments fov-segment reference-segment auto-organ-segmentation contouring-series auto-adjust-roi single-click-vessel-segmentation
E070|arrow-down-2 arrow-line-down-l
E075|arrow-left-2
E074|arrow-right-2 arrow arrow-line-right-l trend-stable
E137|arrow-up-2 arrow-up arrow-line-up-l
E139|auto-iso auto-pixelshift auto-tod automatic-mode
E132|auto-map-image copy-image-to-clipboard image-text-custom image-text-full image-export image-quality-assesment image-flavor image-enlarge image-enhancement image-enhancement-advanced image-save thumbnail-viewmode noise-reduce-live-image-high noise-reduce-live-image-low noise-reduce-live-image-medium test-image thumbnail-status-4d thumbnail-status-3d photo-documentation picture select-all-images deselect-all-images image-recovery stitched-image
E13A|angle series-angle wallstand-angle detector-square-angle-longitudinal detector-square-angle-lateral detector-small-angle-longitudinal detector-small-angle-lateral detector-handle-angle-longitudinal detector-handle-angle-lateral detector-angle-longitudinal detector-angle-lateral assisted-perpendicular
E13B|balance-out-pressure blood-pressure
E13C|battery-1-vertical battery-1-horizontal battery-low-horizontal footswitch-battery-1 handcontrol-battery-1
E13D|battery-2-vertical battery-2-horizontal footswitch-battery-2 handcontrol-battery-2
E13E|battery-3-horizontal battery-3-vertical footswitch-battery-3 handcontrol-battery-3
E13F|battery-4-vertical battery-full-horizontal battery-full-vertical battery-4-horizontal footswitch-battery-4 footswitch-battery-full handcontrol-battery-4 handcontrol-battery-full
E140|battery-charging battery-charging-horizontal battery-charging-vertical
E141|battery-empty-horizontal battery-empty-vertical footswitch-battery-empty handcontrol-battery-empty
EE77|blood-lv-edit cardiac-layout-edit cardiac-mask-edit cardiac-output contour-rv-edit heart-bodypart heart-chart myocardial-map-t1 myocardial-map-t2 valvular-heart-disease heart-left-ventricle heart-ventricles heart-ventricles-manual atrial-analysis cardiac-normal left-atria-contours papillary
E142|blood-removal
E143|blood-volume blood-glucose inr-medication-quarter-dose hematology inr-medication inr-measurement inr-medication-full-dose inr-medication-half-dose
E144|bold
E145|bone-cad-active bone-cad-display bone-removal bone-removal-auto bone-removal-body bone-removal-body-de bone-removal-edit bone-removal-head bone-removal-head-de bone-removal-leg bone-removal-structure-isolation bone-removal-tools bones-show spine vertebrae-centering spine-ranges leg-measure
E146|bones-hide
E147|bookmark-add
E148|brain stroke-cockpit
E149|breast-biopsy breast-lesion-marker liver liver-lesion-marker kidneys breast breast-analytics prostate prostate-analytics liver-ablation-zone
E14A|brightness-decrease
E14B|brightness-increase
E14C|broad-worklist-query open-tasks-add open-tasks questionnaire-symptom patient-open-tasks open-tasks-duplicate open-tasks-quality scan-protocol-edit patient-worklist-query
E14D|bullets patient-list add-to-list list-viewmode
E14E|cable-winder
E011|calcium-remove
E000|calculation-cancel cava-calculate compute-maps
E14F|caliper-measurement distance-line patient-measurement weight-measurement distance-ratio distance-calibration sod-measure table-height-measure pixelsize calibrate
E150|care-position table-in table-longitudinal table-out c-arm-park-position c-arm-save-position c-arm-table head-first-supine head-first-left-lateral head-first-right-lateral head-first-prone feet-first-supine feet-first-left-lateral feet-first-right-lateral head-left-supine head-right-supine head-left-prone head-right-prone position-undefined superman-supine-wrist superman-prone-wrist superman-supine-elbow superman-prone-elbow relative-zero-position table-removal table-longitudinal-closeup position-lateral-right patient-position-lateral-left position-lateral-left patient-position-lateral-right position-prone patient-position-supine position-supine patient-position-prone position-display-medium feet-first-prone table-qorv table-mode-loc table-mode-mlt table-mode-fix table-mode-iso table-horizontal-position table-top-view-mode table-upright-position
E151|catheter-pullback create-view-catheter-lab
E152|chamber-left chamber-middle chamber-right chamber-all chamber-left-middle chamber-left-right chamber-middle-right chamber-no-selection five-field-chamber-bottom-left five-field-chamber-bottom-left-and-middle five-field-chamber-bottom-three-selected five-field-chamber-bottom-right-and-middle five-field-chamber-bottom-two-selected five-field-chamber-left-three-selected five-field-chamber-left-two-selected five-field-chamber-middle five-field-chamber-no-selection five-field-chamber-right-three-selected five-field-chamber-right-two-selected five-field-chamber-top-left five-field-chamber-top-left-and-middle five-field-chamber-top-right five-field-chamber-top-right-and-middle five-field-chamber-top-three-selected five-field-chamber-top-two-selected five-field-chamber-bottom-right general-chambers-all-active general-chambers-disabled general-chambers-left-active general-chambers-left-middle-active general-chambers-left-right-active general-chambers-middle-active general-chambers-middle-enhanced-active general-chambers-middle-right-active general-chambers-right-active
+information E153|coil-information
E154|coils-hide
E155|combine structure-combine merge
E156|compare-protocols compare-image
E157|configurations-sync sync-configurations sync-on refresh sync-across-timepoints sync-scroll
E158|contour-reflect flip-vertical flip-popup flip-indicator-horizontal flip-indicator-vertical
E91E|contours-reset restore dicom-reset stress-layout-reset
+success E119|contrast-agent-completed
E159|control-panel panel
E0D3|copy-and-go
E15A|copy-reference-new
E15B|copy-reference-source copy-reference-source-table ref
E15C|copy-reference-target table-target-home table-target-iso-center copy-reference-target-table target-pointer
E15D|correlated-cursors cursor
E15E|ct-laser-zero laser rt-laser-switch rt-laser-zero show-laser-crosshair laser-crosshair-show move-to-rt-laser move-to-ct-laser poi-crosshair-move poi-to-crosshair rt-laser-not-zero
E15F|cut trim start-point-trim end-point-trim
+progress E120|reconstruction-running
E160|circle-half
E161|circle-outline
E162|apps
E163|movie
E164|library
E165|upload-partner upload-user upload
E166|reject block-movement blocked-automatic-movements
E168|go-to-console workstation-free-fd switch-monitor dual-monitor-mode monitor desktop-sharing workstation remote-desktop select-monitor remote-desktop-active workstation-wall
E169|table-height
E16A|voice-command-record microphone-enable microphone talk-to
E16B|edit-partner partner-edit
E16C|edit-user user-edit
E16D|invert positive-negative
E16E|image-text-configuration
E16F|rotate-left rotate-ccw-90 rotate-counterclockwise rotate-counterwise
E170|finding-add
E171|scroll filtered-scroll
E173|compass-direction compass-direction-w orientation-view standard-orientation
E174|speakers-off
E175|speakers-on music-via-speakers speaker-enable speaker-bluetooth
E176|signal-strength-5 signal-strength-0 signal-strength-4 signal-strength-3 signal-strength-2 signal-strength-1
E177|show-all-monitors monitors other-devices
E014|patient-size-small patient-size-large patient-management patient-copy-to patient-orientation-define patient-table user-position-left user-position-right patient-position-change close-patient patient-size-x-large align-patient-manual patient-table-down patient-table-up
E178|open-chat send-message comment message-history group-chat manage-message-templates attention-chat
E179|exposure-time-increase exposure-time-decrease exposure-correction
E17A|like good
E17B|dislike bad
E17C|double-arrow-face-up-s
E17D|double-arrow-face-down-s
E17E|double-arrow-face-left-s
E17F|double-arrow-face-right-s
E180|share note-share
E181|connected-tablet-0 connected-tablet-1 connected-tablet-2 connected-tablet-3 connected-tablet-4 connected-tablet-5 not-tablet-approved
E182|delivery
E183|envelope unread
E184|eraser
E185|financial-value
E186|image-quality-check
E187|drug-pharmaceutical medications medication-quarter-dose medication-full-dose medication-half-dose
E188|surgery
E028|doctor-visit studies-medical procedure-add study-pass study-merge study-split studies-medical-edit studies-medical-duplicate study-forward study-received physician studies-reject event-study-available exam-automapped exam-ignored exam-manual-mapping exam-new exam
E18A|feedback-add send-rating-feedback
E023|group-series-configuration result-group-configuration workflow-settings-active-mode workflow-settings-inactive-mode match-settings
EA5D|mostel-report report-new
E18B|observations patient-observation
E18C|patient-insurance
E18D|change-password
E18E|histogram
E18F|download
E190|wellbeing-good
E191|trending-graph utility-chart combined-trending-graph trending-graph-pronounced profile-curve
E192|report
E194|fullscreen
E195|exit-fullscreen
E196|alpha-blending fuse-images
E197|central-library media-library
E198|cloud-download
E199|cloud-upload
E19A|factory-default
E19B|manual-phasing
E19C|music-via-headphones listen-to
E19D|nerve-stimulation sar-simulation-limit-exceeded sar-stimulation-limit-exceeded
E19E|qr-code qr-code-scan
E19F|report-template-edit report-template-assignment program-template report-template-search
E1A1|ventilation
E1A2|workflow-switch patient-orientation-switch table-view-switch kvm-switch intervention-layout-switch swap-segment swap-view swap-order
E1A3|quick-guidance show-hide-peak-information-map table-move-to-laser-guidance-position
E1A4|zoom-pan
E1A5|dicom-data-not-included dicom dicom-search edge-enhancement-dicom drive pacs dicom-archivable headscanner-drive-mode-icu dicom-tag-supported dicom-tag-optional dicom-companion
E1A6|job-view
E1A7|patient-reject
+success E129|injection-ready
E1A8|connect-to-hospital hospital-add
E1A9|hang-up-call
E1AA|start-video-call video-call-accept video-analog virtual-visit
E1AB|step-count
E1AC|thermometer
E1AD|active-directory
E1AE|brightness
E0E5|delete-all delete-point
E1AF|favorite-off
E1B0|image-forward
E1B1|virtual-collimation virtual-reality
E1B2|cloud cloud-sync
E1B3|region-language multi-region-automapped multi-region single-region-automapped single-region
E1B4|image-metadata-edit
E1B5|parked-view parked-view-gallery
E1B6|recording
E1B7|export-to-xls document-xls
EAA7|user-group-edit user-group multiple-patients community group
E1B8|waterproof
E1B9|attachment
E1BA|command-prompt
E1BB|comment-add
E1BC|dicom-configuration
E1BD|filter-cancel
E1BE|laboratory-results-edit laboratory-results-search laboratory-results laboratory-system laboratory
E1BF|order-add order batch-orders
E1C0|translators-connection connection-quality-low connection-quality-medium connection-quality-high
E1C1|private standard-privacy restrictive-privacy high-privacy customized-privacy privacy privacy-not-configured
E1C2|bar-code bar-code-scanner
E1C3|apple apple-eaten
E1C4|remote-service-connected handcontrol
E1C5|monitor-settings
E1C6|keyboard
E1C7|move-mask patient-move-to move-table-top-only translation-r-l-axis translation-cran-caud-axis translation-a-p-axis nudge-2d
E1C8|annotations annotations-edit annotations-delete
E1C9|calendar-monthly calendar-weekly
E1CA|toolbar-accept-reject utilities
E1CB|step-variants create-new-step-variants duplicate-step
E1CC|program create-new-program-templates create-new-program
E1CD|export-to-csv
E1CE|shopping-cart-add
E1CF|sync-off
E1D0|dice
E1D1|edge-enhancement-high edge-enhancement-off edge-enhancement-low edge-enhancement-medium
E1D2|expand-collapse expand
E1D3|repeat
E1D4|technician-access editing-rights viewing-rights
E1D5|pain-scale wellbeing-bad
E1D6|collision warning-triangle
E1D7|mammography-system
E1D8|sending-job send-to-report
E1D9|wifi wifi-3
E1DA|sign-in default-login emergency-login service-login
E138|sign-out
E1DB|import-from-usb-stick export-to-usb-stick usb-stick-space-1 usb-stick-space usb-stick-space-2 usb-stick-space-3 usb-stick-space-4 usb-stick-space-5 usb-c-horizontal usb-c-vertical
E1DC|import-from-network export-to-network ethernet network-status-level-1 network-status-level-2 network-status-level-3
E1DD|laboratory-system-scheduler
E1DE|remote-desktop-cancel
E1DF|utility-cart shopping-cart
E1E0|window fit-to-window fit-to-window-height fit-to-window-width
E1E1|touch-ui-home
E1E2|body-registration-anterior-posterior body-registration-lateral body-registration-superior-inferior body-registration-anterior-posterior-left registration-auto body-registration-markers-set calculate-registration-deformable calculate-registration-rigid registration-deformable registration-rigid body-registration-edit
E1E3|cold-storage
E1E4|notification-off
E1E5|door-closed door-open
E00F|reference-image-lock radiation-lock
E1E6|transfer-to-reference
E1E7|multiselect validate-all multi-sensor
E1E8|detector-big detector-big-handle detector-small detector-standard detector-standard-handle detector-tray-empty detector-tray-portrait detector-tray-landscape
E1E9|highlighter
E1EA|myocardial-map-t2-star
E1EB|sort-ascending
E1EC|sort-descending
E1ED|pin poi-new
E1EE|unpin
E1EF|tree-map
E1F0|scatter-plot
E1F1|pivot-table
E1F2|pie-chart
E1F3|kpi aspect-score aspect-score-cancel aspect-score-confirm
E1F4|range-tools range-parallel range-shifted-curve radial-ranges-set-vertical radial-range-axial radial-range-coronal radial-range-sagittal radial-ranges-set-horizontal parallel-ranges-set-vertical ortho-ranges select-range
E153|mr-conditional
E1F5|weight
+error EA7F|image-not-available
E1F6|organizer-tree
E1F7|analytics analyzer
E1F8|dragable draggable draggable-vertical-s draggable-horizontal-s draggable-horizontal-l
E1F9|result-table copy-results-to-clipboard evaluation-results
E1FA|in-progress
xs:E130 m:E130|pat-factor
E1FB|generic-lesion-marker structure-lesion-add lesion-finding lesion-define define-lesion structure-lesion-contour-draw lesion-hide lesion-tool
E1FC|hide graphics-hide show-hide-metal
E1FD|upright
E1FE|image-hide image-text-hide
E1FF|flip-horizontal
E200|ecg-connection-state pulse-oximetry
+success E130|mdt-ready mdt-done acquisition-ready acquisitione-ready
E201|light-funnel light-ring light-bore light-outer-ring light-all recommendation minus-light plus-light
E202|show-hide-saturation-region
E203|skull-unfolding
E204|disc-space-1 disc-space-2 disc-space-3 disc-space-4 disc-space-5
E205|annotations-hide
E206|contour-cut-axial-caudal contour-cut-axial-cranial
E207|coronary-artery-disease infectious-disease infectious-disease-analytics
E208|sample-delete sample-search samples sample tube-detector-angle-vertical tube-detector-angle-horizontal tube-angle-vertical tube-angle-horizontal ortho-tube-rot-start ortho-tube-rot-end tube
E006|noise-reduce-filter-high noise-reduce-filter-low noise-reduce-filter-medium copper-filter
E209|noise-reduce-filter-off
E20A|noise-reduce-lih-high noise-reduce-lih-low noise-reduce-lih-medium
E20B|wifi-1
E20C|wifi-2
E135|mute-alarm message-read-notification remote-pager action-notification-app
+success E18F|download-completed
+success E103|import-completed
E20D|aspect-overlay-hide
E20E|trend-up
E20F|trend-down
+success E13B|blood-pressure-completed
+success E1D5|pain-scale-completed
+success E1A2|kvm-switch-completed
+error E1D9|handcontrol-wifi-error wifi-error
+error E13B|blood-pressure-error
+progress E13B|blood-pressure-in-progress
+warning E13B|blood-pressure-warning
+success E143|inr-completed inr-measurement-completed inr-medication-completed
+error E143|inr-error inr-measurement-error inr-medication-error
+progress E143|inr-in-progress inr-measurement-in-progress inr-medication-in-progress
+warning E143|inr-warning inr-measurement-warning inr-medication-warning
+warning EA5D|mostel-report-warning
+warning E130|mosdar-warning addin-warning acquisition-warning
+warning E1D7|active-implant-warning
+warning E10B|radiation-high-warning radiation-dose-warning pet-check-warning dose-level-three-warning
+success E187|medication-completed medications-completed
+error E187|medication-error medications-error
+progress E187|medication-in-progress medications-in-progress
+warning E187|medication-warning medications-warning
+success E14F|weight-measurement-completed
+error E1C4|remote-service-error
+warning E1C4|remote-service-warning
+error E14F|weight-measurement-error
+progress E14F|weight-measurement-in-progress
+warning E14F|weight-measurement-warning
+success E190|wellbeing-completed
+error E190|wellbeing-error
+progress E190|wellbeing-in-progress
+warning E190|wellbeing-warning
+success E1D8|sending-completed send-to-report-completed
+error E1D8|sending-failed
+progress E1D8|sending-in-progress dicom-sending-in-progress
+error E10B|radiation-error pet-check-error
+success E10B|radiation-ready pet-check-success
+success E1A5|dicom-confirmation dicom-archived
+information E1D7|system-information
+error E1A5|dicom-failed
+information E1A5|dicom-information
+information E1BF|order-information
+information E208|samples-information
+error E100|export-failed
+success E100|export-finished
+progress E100|export-in-progress
+success E10A|print-completed
+error E9CB s:EA57|print-error
+error E014|patient-error
+progress E10A|print-in-progress
+progress E014|patient-in-progress
+error E132|image-processing-error
+error E14C|open-tasks-error
+information E130|addin-info dual-energy-information
+error E139|auto-align-scout-failed
+success E014|patient-success patient-completed
+warning E014|patient-warning
E210|patient-status-unknown
+progress E15C|copy-reference-target-busy
+error E15C|copy-reference-target-error
+warning E15C|copy-reference-target-warning
+success E1B2|cloud-completed
+warning E1B2|cloud-warning
+error E1B2|cloud-error
+error E177|show-all-monitors-error
+warning E177|show-all-monitors-warning
E211|match
+success E1DF|shopping-cart-success
+error E110|scanner-error
+success E110|scanner-success
+progress E110|scanner-in-progress
+error E212|temperature-error temperature-detector-error
+warning E212|temperature-warning temperature-detector-warning
+success E212|temperature-success
+error E130|acquisition-error
+error E208|tube-error
+error E1DC|ethernet-error network-export-error network-import-error network-status-error
+error E176|signal-strength-error
+error E1DB|usb-export-error usb-import-error
+warning E208|tube-warning
+success E208|tube-ready
E213|read
+error E181|tablet-horizontal-error
+warning E1E5|door-open-warning
E214|range-curved range-curved-asymmetical-mode
E215|no-findings high-priority high-prority
+error E1F7|analyzer-error
E216|projector
E217|brush
+information E129|injection-information
E193|patient-emergency-add
E92F|timer-cancel
E218|grid grid-off
E219|collimation-rotated size-collimation collimator-scale
E21A|data-edit
+information E21B|legal-information
E21C|document-txt
E21D|document-ppt
E21E|document-pdf export-to-pdf
E21F|document-docx
+warning E153|coil-warning
E220|ambulance
E221|vertical-long-axis short-axis horizontal-long-axis
+error E1A6|job-view-error
+information E014|patient-information
E222|attribute-group-add
E223|plaque-options total-plaque-burden plaque-show show-plaque wall-show show-wall wall-edit edit-wall plaque-analysis plaque-hide wall-hide
E224|lumen-show show-lumen stent-show show-stent stent-finding lumen-edit edit-lumen stent-define define-stent
E225|multi-selection
E226|wellbeing-average average
E227|document-zip
E228|fingerprint
E229|face-id
E0E9|body-spyglass-view
E22A|centerline-hide
E22B|lumen-hide stent-hide
+error E042|more-error
E22C|filter-search
+progress s:E18F m:E18F|download-in-progress
+success E1DB|usb-import-completed usb-export-completed
+progress E1DB|usb-export-in-progress usb-import-in-progress
+error E103|import-error
E167|main-power-connected power-off power-on-off
E22D|remote-control
E22E|sd-card-horizontal sd-card-vertical
E22F|collapse
E230|crop
+success E028|exam-confirmed
+error E028|exam-error
E231|flow-analysis
EE77+EE78|right-atria-contours
`;
