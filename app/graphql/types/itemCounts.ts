import { itemFactsSql, OPEN_ITEMS } from "../../listEngine/counts/itemFacts";
import { expression, type TypeMapping } from "../execution/mapping";
import { raw } from "../execution/sql";

const count = (open: keyof typeof OPEN_ITEMS) =>
  expression((list) =>
    raw(`(SELECT count(*) FROM (${itemFactsSql(`${list.text}.id`)}) WHERE ${OPEN_ITEMS[open]})`),
  );

/** What the submit button follows, counted from the items whenever it is read. */
export const itemCountTypes = {
  ListInstanceItemCounts: {
    table: "ListInstance",
    fields: {
      blockedCount: count("blocked"),
      incompleteCount: count("incomplete"),
      pendingCount: count("pending"),
      unsweptCount: count("unswept"),
    },
  },
} satisfies Record<string, TypeMapping>;
