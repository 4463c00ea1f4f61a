/** What counting needs to know about an item. */
export interface ItemFacts {
  /** Global id of the item result. */
  readonly id: string;
  /** The item is shown and can be answered. */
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

/** The categories by which items are counted. An item can be in several. */
const CATEGORIES = {
  blocked: (item) => item.isAsked && item.isBlocked,
  complete: (item) => item.isAsked && item.isComplete,
  /** Hidden and read-only items, which are in no other category. */
  ignored: (item) => !item.isAsked,
  incomplete: (item) => item.isAsked && !item.isComplete,
  late: (item) => item.isAsked && item.isComplete && item.isLate,
  onTime: (item) => item.isAsked && item.isComplete && !item.isLate,
  /** Required and still open. */
  pending: (item) => item.isAsked && !item.isComplete && item.isRequired,
  /** Open, but not needed to complete the list. */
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
