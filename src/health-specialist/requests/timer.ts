import { Component, DestroyRef, effect, inject, input, output, signal, untracked } from '@angular/core';
import { readInstant } from '../../core/time/texts';
import { MinuteSecondPipe } from '../../core/ui/pipes/minute-second-pipe';
import { kitElements } from '../../kit/angular';

/** Counts down between two moments, as a ring that fills. */
@Component({
  selector: 'app-timer',
  imports: [kitElements, MinuteSecondPipe],
  template: `
    @let left = timeLeftInSeconds() | minuteSecond;
    <vx-progress
      size="m"
      radial
      role="progressbar"
      aria-label="Time until escalation"
      [attr.aria-valuetext]="left"
      [value]="percentageCompleted()"
      [label]="left"
    />
  `,
})
export class TimerComponent {
  readonly startTime = input<string | Date>(new Date());
  readonly endTime = input<string | Date>(new Date(Date.now() + 61 * 60_000));
  /** The end has passed. */
  readonly timeElapsed = output<void>();

  protected readonly timeLeftInSeconds = signal<number | undefined>(undefined);
  protected readonly percentageCompleted = signal(0);
  private tick?: ReturnType<typeof setTimeout>;

  constructor() {
    effect(() => {
      const start = readInstant(this.startTime())?.epochMilliseconds ?? NaN;
      const end = readInstant(this.endTime())?.epochMilliseconds ?? NaN;
      untracked(() => this.calculateTimeDifference(start, end));
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.tick));
  }

  private calculateTimeDifference(start: number, end: number): void {
    clearTimeout(this.tick);
    const total = Math.floor((end - start) / 1000);
    const left = Math.floor((end - Date.now()) / 1000);
    if (Number.isNaN(left)) return;
    if (left < 0) {
      this.percentageCompleted.set(100);
      this.timeElapsed.emit();
      return;
    }
    this.timeLeftInSeconds.set(left);
    this.percentageCompleted.set(Math.floor(((total - left) / (total || 1)) * 100));
    this.tick = setTimeout(() => this.calculateTimeDifference(start, end), 1000);
  }
}
