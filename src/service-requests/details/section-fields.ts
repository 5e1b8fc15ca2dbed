import { Component, input } from '@angular/core';
import { UiKitModule } from '../../kit/angular';
import { ReadFieldComponent } from './read-field';
import type { SectionEditor } from './section-editor';

/** The fields of a section, below its heading. */
@Component({
  selector: 'app-section-fields',
  imports: [UiKitModule, ReadFieldComponent],
  templateUrl: './section-fields.html',
  styleUrl: './section-fields.css',
})
export class SectionFieldsComponent {
  readonly heading = input<string>();
  readonly editor = input.required<SectionEditor>();
}
