import { Pipe, type PipeTransform } from '@angular/core';
import { readRecord } from '../../records/form-data';
import type { ServiceRequestFormData } from '../../records/service-requests';

/** Reads the sections of a request; a text that is no JSON has none. */
@Pipe({ name: 'parseJson' })
export class ParseJsonPipe implements PipeTransform {
  transform(text?: string | null): ServiceRequestFormData | null {
    return readRecord<ServiceRequestFormData>(text) ?? null;
  }
}
