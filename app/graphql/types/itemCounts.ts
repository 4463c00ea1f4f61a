import { itemFactsSql, OPEN_ITEMS } from "../../listEngine/counts/itemFacts";
import { expression, type TypeMapping } from "../execution/mapping";
import { raw } from "../execution/sql";

const count = (open: keyof typeof OPEN_ITEMS) =>
  expression((list) =>
    raw(`(SELECT count(*) FROM (${itemFactsSql(`${list.text}.id`)}) WHERE ${OPEN_ITEMS[open]})`),
  );

/** The counts by which the submit button shows, made from the items whenever they are read. */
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
