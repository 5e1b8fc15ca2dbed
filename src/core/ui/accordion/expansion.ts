import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { UiKitModule } from '../../../kit/angular';

/** What a row shows of its step. */
export interface StepperDetails {
  label: string;
  /** The step's position in its card. */
  index: number;
  totalItems: number;
  status: 'open' | 'close';
  arrow: 'up' | 'down';
  checked: boolean;
  level: number;
  isExpandable: boolean;
  parentId?: string | null;
}

/** One step of the accordion. */
@Component({
  selector: 'app-expansion',
  imports: [UiKitModule],
  templateUrl: './expansion.html',
  styleUrl: './expansion.css',
})
export class ExpansionComponent {
  readonly stepperDetails = input<StepperDetails>({
    label: '',
    index: 0,
    totalItems: 0,
    status: 'open',
    arrow: 'up',
    checked: false,
    level: 0,
    isExpandable: true,
  });
  readonly toggleExansion = output<number>();
  readonly selectedObject = output<{ selected: StepperDetails; isChecked: boolean }>();

  protected readonly isChecked = linkedSignal(() => this.stepperDetails().checked);
  protected readonly textId = computed(() => {
    const { parentId, level, label } = this.stepperDetails();
    return `${parentId ?? ''}${level}${label}`;
  });

  protected check(isChecked: boolean): void {
    this.isChecked.set(isChecked);
    this.selectedObject.emit({ selected: { ...this.stepperDetails(), checked: isChecked }, isChecked });
  }
}
