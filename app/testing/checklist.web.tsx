import { toGlobalId } from "../core/globalId";
import { ListDisplayQueryWrapper } from "../lists/screens/checklist/ListDisplayQueryWrapper";
import { ListsModule } from "../lists/state/ListsModule";
import type { Fields } from "./answers";
import { drawScreen, type TestScreen } from "./screen";

interface TestItem extends Fields {
  readonly id: string;
  readonly itemTemplate: Fields & { readonly type: string; readonly text: string };
}

/** An item without an answer. */
export const testItem = (id: string, type: string, text: string, more: Fields = {}): TestItem => ({
  id,
  isDisplayed: true,
  ...more,
  itemTemplate: {
    id: `${id}-template`,
    type,
    text,
    isRequired: true,
    ...(more.itemTemplate as Fields | undefined),
  },
});

/** Items as they stand after a write. */
type SavedItems = readonly Fields[];

/** For `saveItems`: `describe` gives the changed fields of the item. */
export const savingItem =
  (describe: (change: Fields) => Fields): Checklist["saveItems"] =>
  async ([change = {}]) => [{ id: change.itemResultId, ...describe(change) }];

export interface Checklist extends TestScreen {
  readonly listId: string;
  /** All answers that the screen has written, one for each item. */
  readonly changes: () => readonly Fields[];
  /** Answers the next writes. By default they succeed and change nothing else. */
  saveItems: (changes: readonly Fields[]) => Promise<SavedItems>;
}

let count = 0;

/** Draws a checklist with Ana signed in. Each has its own id, since unsaved answers are kept when a screen closes. */
export const openChecklist = (
  items: readonly (TestItem | null)[],
  /** Fields of the list. */
  fields: Fields = {},
  search = "",
): Checklist => {
  count += 1;
  const listId = toGlobalId("ListInstance", `list${count}`);
  const screen = drawScreen(<ListDisplayQueryWrapper listInstanceId={listId} />, {
    path: `/lists/listInstances/${listId}${search}`,
    modules: [ListsModule],
    height: "600px",
    answers: {
      listTemplates: [],
      listInstance: { id: listId, incompleteCount: items.length, itemResults: items, ...fields },
      updateListInstanceFromItemResultsChange: async ({ input }: { readonly input: Fields }) => ({
        itemResults: await checklist.saveItems(input.itemResults as readonly Fields[]),
      }),
    },
  });
  screen.signIn();
  const checklist: Checklist = {
    ...screen,
    listId,
    changes: () => screen.writes.flatMap(({ input }) => (input.itemResults ?? []) as readonly Fields[]),
    saveItems: async () => [],
  };
  return checklist;
};
