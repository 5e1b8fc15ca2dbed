import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, map, merge, Subject, switchMap } from 'rxjs';
import type { TagRecord } from '../core/records/order-forms';
import { untilRead } from '../core/time/poll';
import { KeepsPlaceDirective } from '../core/ui/directives/keeps-place-directive';
import { RemovablesComponent } from '../core/ui/removables';
import { kitElements } from '../kit/angular';
import { TagChipComponent } from './tag-chip';
import { TagConstants } from './tag-constants';
import { TagService } from './tag-service';

/** How many tags show at first. */
const shortList = 4;

const notLoaded = 'The tags have not arrived yet. Please try again, or check your connection.';

/** Shows the tags of a record or filter and lets the user choose them. The owner keeps the list of chosen ones. */
@Component({
  selector: 'app-tags',
  hostDirectives: [KeepsPlaceDirective],
  imports: [RemovablesComponent, TagChipComponent, kitElements],
  templateUrl: './tags.html',
  styleUrl: './tags.css',
})
export class TagsComponent {
  readonly selectedTagList = input<readonly TagRecord[]>([]);
  readonly isEditMode = input(false);
  readonly isFilteredTag = input(false);
  /** Emits the chosen tags after each change, always as a new list. */
  readonly getTags = output<TagRecord[]>();

  /** A removed tag disappears at once; an added one shows when the owner has taken it over. */
  protected readonly chosen = linkedSignal(() => this.selectedTagList());
  protected readonly shortList = shortList;
  /** What stands in the search field. */
  protected readonly text = linkedSignal({ source: this.isEditMode, computation: () => '' });
  /** Why a form must not be saved: a tag was typed but not chosen, and would be lost. */
  readonly fault = computed(() => (this.text().trim() ? 'Please choose a tag from the list' : undefined));
  protected readonly error = signal('');
  protected readonly show = signal(false);
  private readonly tags = inject(TagService);
  /** The user has gone into the search field. Others may have changed the tags since they were read. */
  protected readonly entered = new Subject<void>();
  /** Read only if tags can be chosen, because a list may contain this component many times. */
  private readonly allTagList = toSignal(
    merge(toObservable(this.isEditMode).pipe(filter(Boolean)), this.entered).pipe(
      switchMap(() => untilRead(() => this.tags.getAllTags())),
      filter((answer) => answer !== null),
      map(({ data }) => data ?? []),
    ),
  );
  protected readonly allTagsName = computed(() => (this.allTagList() ?? []).flatMap(({ name }) => name ?? []));

  /**
   * Adds the tag of a name, in other capitals if only one has it. Returns false if there is none: the text stays. Leaving
   * the field asks for it, too: whoever types a name and presses "Save" means the tag.
   */
  protected tagSelected(text: string): boolean {
    const all = this.allTagList();
    const alike = (all ?? []).filter(({ name }) => name?.toLowerCase() === text.trim().toLowerCase());
    const tag = alike.length > 1 ? alike.find(({ name }) => name === text) : alike[0];
    if (!tag) {
      // A chosen name has emptied the field, and what is said of it stays as the field is left.
      const isSaid = !text.trim() && this.error() === TagConstants.UIInputLabels.EXISTING_TAG;
      if (!isSaid) this.error.set(text.trim() && (all ? `There is no tag "${text.trim()}"` : notLoaded));
      return false;
    }
    const chosen = this.chosen();
    const isChosen = chosen.some(({ name }) => name === tag.name);
    this.error.set(isChosen ? TagConstants.UIInputLabels.EXISTING_TAG : '');
    if (!isChosen) this.getTags.emit([...chosen, tag]);
    return true;
  }

  protected removeTag(tag: TagRecord): void {
    const others = this.chosen().filter((other) => other !== tag);
    this.chosen.set(others);
    this.getTags.emit([...others]);
  }
}
