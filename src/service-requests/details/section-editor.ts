import { computed, Directive, effect, inject, input, signal } from '@angular/core';
import type { OrderFormSectionKey } from '../../core/records/order-forms';
import type { ServiceRequest } from '../../core/records/service-requests';
import type { RecordDraft } from '../../core/state/record-draft';
import type { CountryList } from '../../core/state/utils-service';
import { FieldMarks } from '../../core/ui/field-marks';
import { faultOf, viewOf } from '../../order-forms/field-use';
import { type CatalogueField, requestFieldsOf } from '../../order-forms/order-form-fields';
import { setFieldText } from './field-values';
import { requestFields, type RequestInDetails } from './request-fields';

/** One section of a request's details. */
@Directive()
export abstract class SectionEditor {
  protected readonly marks = inject(FieldMarks);

  /** The request as it is stored. */
  readonly selectedRequest = input.required<ServiceRequest>();
  /** The working copy. A new one begins another edit, its own changes do not. */
  readonly initialUserDetails = input.required<RecordDraft<ServiceRequest>>();
  readonly isRequesterDetailsEditable = input(false);
  /** Whether procedures, appointment and place may be changed. */
  readonly editCrucialFields = input(false);
  readonly countryList = input<CountryList>();

  abstract readonly section: OrderFormSectionKey;
  readonly fields = computed<readonly CatalogueField[]>(() => requestFieldsOf(this.section));

  /** Whether the user has changed anything here; the page takes it back. */
  protected readonly isTouched = signal(false);

  protected readonly request = computed(() => this.initialUserDetails().value());
  readonly config = computed(() => this.request().orderFormDetails?.configFormDataObj?.[this.section]);
  readonly dialCodes = computed(() => (this.countryList()?.[0] ?? []).map(({ dial_code }) => dial_code));

  private readonly source = computed<RequestInDetails>(() => ({
    stored: this.selectedRequest(),
    edited: this.request(),
    isEditing: this.isRequesterDetailsEditable(),
    editCrucialFields: this.editCrucialFields(),
  }));
  /** The fields that show. */
  readonly views = computed(() =>
    this.fields().flatMap((field) => {
      const view = viewOf(requestFields, field, this.source(), this.marks.message(requestFields.id(field)));
      const isWithoutChoice = view?.mode === 'edit' && field.kind === 'dialCode' && !this.dialCodes().length;
      return view && !isWithoutChoice ? [view] : [];
    }),
  );
  private readonly editedIds = computed(() =>
    this.views()
      .filter(({ mode }) => mode === 'edit')
      .map(({ id }) => id)
      .join(),
  );

  constructor() {
    // Marks belong to the fields on the page.
    effect((onCleanup) => {
      const ids = this.editedIds().split(',');
      ids.forEach((id) => this.marks.add(id));
      onCleanup(() => ids.forEach((id) => this.marks.remove(id)));
    });
  }

  /** The user has changed a field. */
  change(field: CatalogueField, text: string): void {
    // Nothing chosen is no other choice.
    if (!text && (field.kind === 'choice' || field.kind === 'dialCode')) return;
    this.initialUserDetails().edit((request) => setFieldText(request, field, text));
    this.isFormFieldTouched();
    const fault = faultOf(requestFields, field, this.source());
    if (fault) this.marks.mark(requestFields.id(field), fault);
    else this.marks.clear(requestFields.id(field));
  }

  /** Texts that were stored before their rule existed are marked when the user has been there; maps give what they like. */
  leave(field: CatalogueField): void {
    const id = requestFields.id(field);
    const message = field.editMessage ?? field.message;
    if (!message || this.marks.message(id) || id === 'orderingFacility_address') return;
    if (faultOf(requestFields, field, this.source())) this.marks.mark(id, message);
  }

  isFormFieldTouched(): void {
    this.isTouched.set(true);
  }
}
