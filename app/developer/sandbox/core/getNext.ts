/** Goes round: after the last item, and from a value that isn't among them, to the first one. */
export const getNext = <Item>(items: readonly [Item, ...Item[]], present: Item): Item =>
  items[items.indexOf(present) + 1] ?? items[0];
