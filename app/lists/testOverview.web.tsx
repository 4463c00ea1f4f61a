import { buildSchema, execute, parse } from "graphql";
import { setContextInfo } from "../core/context";
import { toGlobalId } from "../core/globalId";
import { connectStore } from "../core/store/bridge";
import { createDynamicStore, type DynamicStore } from "../core/store/dynamicStore";
import { toasterReducer } from "../core/toaster";
import type { LocalOperation, LocalResult } from "../graphql/execution";
import { schemaText } from "../graphql/schema/text";
import { createHistory, type History } from "../router";
import { routerReducer } from "../router/state";
import { deviceAuthReducer } from "../state/auth/deviceAuth";
import { personAuthReducer, userLoginDone } from "../state/auth/personAuth";
import { featureTogglesReducer } from "../state/featureToggles";
import { i18nReducer } from "../state/i18n";
import { settingsReducer } from "../state/settings/companySettings";
import { deviceSettingsReducer } from "../state/settings/deviceSettings";
import { syncInfoReducer } from "../state/syncInfo";
import { systemReducer } from "../state/system";
import Lists from "./screens/Lists";
import { ana, drawScreen, type Fields, type TestScreen } from "./testScreen";

// The area of the lists as people see it, over lists that a test gives. The test itself replaces `graphql/execution`.

export interface TestList extends Fields {
  readonly id: string;
}

let count = 0;

/** Without a deadline, shared with everybody, and with two of three items done. */
export const testList = (title: string, more: Fields = {}): TestList => {
  count += 1;
  return {
    id: toGlobalId("ListInstance", `overview${count}`),
    incompleteCount: 1,
    lateCount: 1,
    onTimeCount: 1,
    ...more,
    listTemplate: {
      title,
      canShareAll: true,
      listType: "TASK",
      ...(more.listTemplate as Fields | undefined),
    },
  };
};

const schema = buildSchema(schemaText);

/** What a schema gives for these lists, from the device or from a server. */
export const answerWith = async (
  { text, variables }: Pick<LocalOperation, "text" | "variables">,
  listInstances: readonly TestList[],
): Promise<LocalResult> =>
  (await execute({
    schema,
    document: parse(text),
    rootValue: { listInstances },
    // What hangs on a list needs an id, and no test a certain one.
    fieldResolver: (source: Fields, _args, _context, { fieldName, path }) =>
      source[fieldName] ?? (fieldName === "id" ? `${listInstances[0]?.id}${JSON.stringify(path)}` : null),
    variableValues: variables,
  })) as LocalResult;

export interface Overview extends TestScreen {
  readonly history: History;
  readonly store: DynamicStore;
  readonly signIn: () => void;
}

export const openOverview = (path: string): Overview => {
  const store = createDynamicStore({
    reducers: {
      deviceAuth: deviceAuthReducer,
      deviceSettings: deviceSettingsReducer,
      featureToggles: featureTogglesReducer,
      i18n: i18nReducer,
      personAuth: personAuthReducer,
      router: routerReducer,
      settings: settingsReducer,
      syncInfo: syncInfoReducer,
      system: systemReducer,
      toaster: toasterReducer,
    },
    middleware: [],
    onUncaughtError: (error) => {
      throw error;
    },
  });
  connectStore({ ...store, onAction: () => () => {} });
  setContextInfo({ personId: undefined });
  const history = createHistory();
  history.startAt(path);
  return {
    ...drawScreen(<Lists />, { store, history, height: "100vh" }),
    history,
    store,
    signIn: () => {
      setContextInfo({ personId: ana.id });
      store.dispatch(userLoginDone(ana));
    },
  };
};
