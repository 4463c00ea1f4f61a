/** One item as counting sees it. */
export interface ItemFacts {
  /** Global id of the item result. */
  readonly id: string;
  /** Shown, and not there only to be read. */
  readonly isAsked: boolean;
  readonly isReadOnly: boolean;
  readonly isComplete: boolean;
  readonly isLate: boolean;
  readonly isSwept: boolean;
  readonly isRequired: boolean;
  readonly isBlocked: boolean;
}

interface ItemCount {
  readonly count: number;
  readonly ids: readonly string[];
}

/** Which items of a list stand where. An item can be in several of these. */
const CATEGORIES = {
  blocked: (item) => item.isAsked && item.isBlocked,
  complete: (item) => item.isAsked && item.isComplete,
  /** Left out of all other counts: hidden, or there only to be read. */
  ignored: (item) => !item.isAsked,
  incomplete: (item) => item.isAsked && !item.isComplete,
  late: (item) => item.isAsked && item.isComplete && item.isLate,
  onTime: (item) => item.isAsked && item.isComplete && !item.isLate,
  /** Required and still open. */
  pending: (item) => item.isAsked && !item.isComplete && item.isRequired,
  /** Open, but the list can be completed without them. */
  optional: (item) => item.isAsked && !item.isComplete && !item.isRequired,
  readOnly: (item) => item.isReadOnly,
  swept: (item) => item.isAsked && item.isSwept,
  /** Answered and not yet submitted. */
  unswept: (item) => item.isAsked && item.isComplete && !item.isSwept,
  total: (item) => item.isAsked,
} satisfies Record<string, (item: ItemFacts) => boolean>;

type Category = keyof typeof CATEGORIES;
export type ItemCounts = Readonly<Record<Category, ItemCount>>;

export function countItems(items: readonly ItemFacts[]): ItemCounts {
  const counted = Object.entries(CATEGORIES).map(([category, belongs]): [string, ItemCount] => {
    const ids = items.filter(belongs).map(({ id }) => id);
    return [category, { count: ids.length, ids }];
  });
  return Object.fromEntries(counted) as Record<Category, ItemCount>;
}
