import { combineReducers, configureStore, type Middleware } from "@reduxjs/toolkit";
import { buildSchema, execute, parse } from "graphql";
import { useEffect } from "react";
import { vi } from "vitest";
import { useAuth } from "../auth/components/AuthProvider";
import { setContextInfo } from "../core/context";
import { toGlobalId } from "../core/globalId";
import { connectStore } from "../core/store/bridge";
import { toasterReducer } from "../core/toaster";
import { executeLocal, type LocalResult } from "../graphql/execution";
import { schemaText } from "../graphql/schema/text";
import { listsReducer } from "../items/state/lists";
import { createHistory } from "../router";
import { deviceAuthReducer } from "../state/auth/deviceAuth";
import { personAuthReducer, userLoginDone, userLogout, userLogoutDone } from "../state/auth/personAuth";
import { featureTogglesReducer } from "../state/featureToggles";
import { i18nReducer } from "../state/i18n";
import { deviceSettingsReducer } from "../state/settings/deviceSettings";
import { syncInfoReducer } from "../state/syncInfo";
import { fileUploadReducer } from "../sync/state/fileUpload";
import { ListDisplayQueryWrapper } from "./screens/checklist/ListDisplayQueryWrapper";
import { ana, drawScreen, type Fields, type TestScreen } from "./testScreen";

// A checklist as people see it, over answers that a test gives in place of the database. The test itself mocks
// `graphql/execution` and `database`, since that has to stand in its own file.

interface TestItem extends Fields {
  readonly id: string;
  readonly itemTemplate: Fields & { readonly type: string; readonly text: string };
}

/** An item that nobody has answered. */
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

/** A write after which these items stand so. */
export const savedItems = (...itemResults: readonly Fields[]): LocalResult => ({
  data: { updateListInstanceFromItemResultsChange: { itemResults } },
});

/** Answers the write of one item with how the item stands after it. */
export const savingItem =
  (describe: (change: Fields) => Fields): Checklist["answerWrite"] =>
  async ({ itemResults }) => {
    const [change = {}] = itemResults as readonly Fields[];
    return savedItems({ id: change.itemResultId, ...describe(change) });
  };

export interface Checklist extends TestScreen {
  readonly listId: string;
  /** What the mutations were asked to write, with the name of each, and for whom. */
  readonly writes: readonly {
    readonly name: string;
    readonly input: Fields;
    readonly personId: string | null;
  }[];
  /** The answers among them, item by item. */
  readonly changes: () => readonly Fields[];
  /** How the next writes are answered. Without it they succeed and change nothing more. */
  answerWrite: (input: Fields) => Promise<LocalResult>;
  /** Other answers than the list itself, by the name of the operation. */
  readonly answers: Record<string, Fields>;
  /** As the button of the top bar does it. */
  readonly signOut: () => void;
}

/** The session's task without its requests to the server. */
const session: Middleware = (store) => (next) => (action) =>
  userLogout.match(action) ? store.dispatch(userLogoutDone()) : next(action);

const schema = buildSchema(schemaText);
let count = 0;

/** Opens it with Ana signed in. Each has a list of its own, since unsaved answers outlive a screen. */
export const openChecklist = (
  items: readonly (TestItem | null)[],
  /** Of the list itself. */
  fields: Fields = {},
  search = "",
): Checklist => {
  count += 1;
  const listId = toGlobalId("ListInstance", `list${count}`);
  const writes: Checklist["writes"][number][] = [];
  let signOut = () => {};
  const SignOut = () => {
    const { logout } = useAuth();
    useEffect(() => void (signOut = logout), [logout]);
    return null;
  };
  const store = configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      deviceSettings: deviceSettingsReducer,
      featureToggles: featureTogglesReducer,
      fileUpload: fileUploadReducer,
      i18n: i18nReducer,
      lists: listsReducer,
      personAuth: personAuthReducer,
      syncInfo: syncInfoReducer,
      toaster: toasterReducer,
    }),
    middleware: (defaults) => defaults().concat(session),
  });
  connectStore({ ...store, onAction: () => () => {} });
  setContextInfo({ personId: ana.id });
  store.dispatch(userLoginDone(ana));
  const history = createHistory();
  history.replace(`/lists/listInstances/${listId}${search}`);
  const screen = (
    <>
      <SignOut />
      <ListDisplayQueryWrapper listInstanceId={listId} />
    </>
  );
  const checklist: Checklist = {
    ...drawScreen(screen, { store, history, height: "600px" }),
    listId,
    writes,
    changes: () => writes.flatMap(({ input }) => (input.itemResults ?? []) as readonly Fields[]),
    answers: {},
    signOut: () => signOut(),
    answerWrite: async () => ({ data: {} }),
  };
  vi.mocked(executeLocal).mockImplementation(async ({ text, operationName, variables = {}, context }) => {
    const name = operationName ?? "";
    const document = parse(text);
    /** With null for all that was asked for and is not given. */
    const complete = async (rootValue: unknown) =>
      (await execute({ schema, document, rootValue, variableValues: variables })) as LocalResult;
    if (!text.startsWith("mutation")) {
      const list = { id: listId, incompleteCount: items.length, itemResults: items, ...fields };
      return complete(checklist.answers[name] ?? { listInstance: list });
    }
    const input = variables.input as Fields;
    writes.push({ name, input, personId: context.personId });
    const { data, errors } = await checklist.answerWrite(input);
    const rootField = /{\s*(\w+)/.exec(text)?.[1] ?? "";
    return errors ? { errors } : complete({ [rootField]: {}, ...data });
  });
  return checklist;
};
