/** The item after the present one. After the last item, and for an unknown one, it is the first. */
export const getNext = <Item>(items: readonly [Item, ...Item[]], present: Item): Item =>
  items[items.indexOf(present) + 1] ?? items[0];
