import { Component, input, linkedSignal, output } from '@angular/core';
import { UiKitModule } from '../../../kit/angular';
import {
  type AccordionCard,
  type AccordionEntry,
  type PreparedCard,
  type PreparedStep,
  prepareCards,
  toggleStep,
} from './accordion-steps';
import { ExpansionComponent, type StepperDetails } from './expansion';

/** Cards of steps that form a tree, each of which can be checked. */
@Component({
  selector: 'app-accordion',
  imports: [UiKitModule, ExpansionComponent],
  template: `
    <vx-grid fit-content>
      @for (card of cards(); track $index; let cardIndex = $index) {
        <vx-card columns="12">
          <ul>
            @for (step of card.accordionStepper; track step.id; let index = $index) {
              <li>
                <app-expansion
                  [stepperDetails]="details(step, index, card.accordionStepper.length)"
                  (toggleExansion)="toggle(cardIndex, $event)"
                  (selectedObject)="select(cardIndex, step, $event.isChecked)"
                />
              </li>
            }
          </ul>
        </vx-card>
      }
    </vx-grid>
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
  `,
})
export class AccordionComponent {
  readonly accordionData = input.required<readonly (AccordionCard | PreparedCard)[]>();
  /** The owner's own list: checking and unchecking changes it in place. */
  readonly selectedObjects = input<AccordionEntry[]>([]);
  readonly afterCheked = output<AccordionEntry[]>();

  protected readonly cards = linkedSignal<
    { data: readonly (AccordionCard | PreparedCard)[]; selected: AccordionEntry[] },
    PreparedCard[]
  >({
    source: () => ({ data: this.accordionData(), selected: this.selectedObjects() }),
    // New marks alone keep the arrows of the steps.
    computation: ({ data, selected }, previous) =>
      prepareCards(previous?.source.data === data ? previous.value : data, selected),
  });

  protected details(step: PreparedStep, index: number, totalItems: number): StepperDetails {
    const { label, status, arrow, checked, level, isExpandable, parent } = step;
    return { label, index, totalItems, status, arrow, checked, level, isExpandable, parentId: parent };
  }

  protected toggle(cardIndex: number, index: number): void {
    this.changeSteps(cardIndex, (steps) => toggleStep(steps, index));
  }

  protected select(cardIndex: number, { id, label }: PreparedStep, isChecked: boolean): void {
    const selected = this.selectedObjects();
    if (isChecked) {
      selected.push({ label, id });
      this.changeSteps(cardIndex, (steps) => steps.map((step) => (step.id === id ? { ...step, checked: true } : step)));
      this.afterCheked.emit([...selected]);
      return;
    }
    const index = selected.findIndex((entry) => entry.id === id);
    if (index >= 0) selected.splice(index, 1);
    this.cards.update((cards) => prepareCards(cards, selected));
    this.afterCheked.emit(selected);
  }

  private changeSteps(cardIndex: number, change: (steps: PreparedStep[]) => PreparedStep[]): void {
    this.cards.update((cards) =>
      cards.map((card, index) => (index === cardIndex ? { accordionStepper: change(card.accordionStepper) } : card)),
    );
  }
}
