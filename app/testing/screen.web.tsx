import { type OperationDefinitionNode, parse } from "graphql";
import { type ReactNode, useEffect } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { Provider } from "react-redux";
import type { Middleware } from "redux";
import { expect, onTestFinished, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { type Auth, AuthProvider, useAuth } from "../auth/components/AuthProvider";
import { Screens } from "../auth/components/Screens";
import { type AppTheme, lightTheme, PromisePortal, ThemeProvider, Toaster } from "../components";
import { shownSnackbar } from "../components/snackbar/SnackbarManager";
import { setContextInfo } from "../core/context";
import type { StoreModule } from "../core/store/dynamicStore";
import { getFullName } from "../core/text/names";
import { dbManager } from "../database";
import { entities } from "../database/entities";
import { EnvironmentProvider, SyncSubscriptionRegistry } from "../graphql/client";
import { executeLocal } from "../graphql/execution";
import { EmployeesContextProvider } from "../people/EmployeesContext";
import { Router } from "../router";
import { ActivityArea } from "../shell/frame/ActivityArea";
import { rootReducers } from "../shell/store/rootReducers";
import type { Person } from "../state/auth/person";
import { userLogin, userLoginDone, userLogout, userLogoutDone } from "../state/auth/personAuth";
import { answer, type Fields } from "./answers";
import { ana } from "./people";
import { openStore, type TestStore } from "./store";

interface Options {
  readonly path?: string;
  /** Answers for queries and mutations, by their root field: see `answer`. */
  readonly answers?: Fields;
  /** The store modules of the screen's area. */
  readonly modules?: readonly StoreModule[];
  readonly height?: string;
}

const TABLES = Object.values(entities).map(({ tableName }) => tableName);

interface Write {
  /** Name of the mutation's field. */
  readonly name: string;
  readonly input: Fields;
  /** Global id of whoever was signed in. */
  readonly personId: string | null;
}

export interface TestScreen {
  readonly place: HTMLElement;
  readonly store: TestStore;
  /** Can be changed at any time, for the operations that follow. */
  readonly answers: Record<string, unknown>;
  /** The inputs of all mutations, whether they succeeded or not. */
  readonly writes: readonly Write[];
  /** Has live queries run again, as after a sync. */
  readonly changeRows: () => Promise<void>;
  readonly signIn: (person?: Person) => void;
  /** Types the PIN into a login that is open. */
  readonly enterPin: (person?: Person) => Promise<void>;
  /** Signs out like the button in the top bar. */
  readonly signOut: () => void;
  /** Draws the screen again in another theme. */
  readonly show: (theme: AppTheme) => void;
  /** Called by itself when the test ends. */
  readonly close: () => void;
}

/** Does what the task for sign-ins does, without its requests to the server. */
const session: Middleware = (store) => (next) => (action) => {
  const result = next(action);
  if (userLogin.match(action)) {
    const { person, timeoutSeconds } = action.payload;
    setContextInfo({ personId: person.id, person });
    store.dispatch(userLoginDone(person, timeoutSeconds));
  }
  if (userLogout.match(action)) {
    setContextInfo({ personId: null, person: null });
    store.dispatch(userLogoutDone());
  }
  return result;
};

const answerOperations = (answers: Fields, writes: Write[]): void =>
  void vi.mocked(executeLocal).mockImplementation(async (operation) => {
    const [definition] = parse(operation.text).definitions as readonly OperationDefinitionNode[];
    const [field] = definition?.selectionSet.selections ?? [];
    if (definition?.operation !== "mutation" || field?.kind !== "Field") return answer(operation, answers);
    const name = field.name.value;
    const input = operation.variables?.input as Fields;
    writes.push({ name, input, personId: operation.context.personId });
    // By default a write succeeds.
    return answer(operation, { [name]: {}, ...answers });
  });

/** Stands in for the database where code reads it without GraphQL: every record is there, and all queries are empty. */
const standInForDatabase = (): void => {
  const repository = {
    exists: async () => true,
    find: async () => [],
    getLabelVariables: async () => ({ location: {}, company: {} }),
  };
  const connection = { getRepository: () => repository, runQuery: async () => [] };
  const connections = { read: connection, write: connection } as unknown as typeof dbManager.connections;
  vi.spyOn(dbManager, "connections", "get").mockReturnValue(connections);
  vi.spyOn(dbManager, "runReadQuery").mockResolvedValue([]);
};

/**
 * Draws a screen with everything that surrounds it in the application. Nobody is signed in, and the test answers its
 * queries and mutations.
 */
export const drawScreen = (
  screen: ReactNode,
  { path = "/", answers: given, modules = [], height = "100vh" }: Options = {},
): TestScreen => {
  const answers = { ...given };
  const writes: Write[] = [];
  answerOperations(answers, writes);
  standInForDatabase();
  const store = openStore(rootReducers, session);
  const { history } = store;
  history.startAt(path);
  store.addModules(modules);
  setContextInfo({ personId: null, person: null });

  let signOut: Auth["logout"] = () => {};
  const SignOut = () => {
    const { logout } = useAuth();
    useEffect(() => void (signOut = logout), [logout]);
    return null;
  };
  const place = document.body.appendChild(document.createElement("div"));
  Object.assign(place.style, { display: "flex", height });
  const root = createRoot(place);
  const show = (theme: AppTheme) => {
    place.style.background = theme.colors.background;
    root.render(
      <Provider store={store}>
        <Router history={history}>
          <EnvironmentProvider>
            <ThemeProvider value={theme}>
              <EmployeesContextProvider>
                <ActivityArea>
                  <AuthProvider>
                    <PromisePortal.Provider isForScreens>
                      <SignOut />
                      <Screens>{screen}</Screens>
                    </PromisePortal.Provider>
                    <Toaster />
                  </AuthProvider>
                </ActivityArea>
              </EmployeesContextProvider>
            </ThemeProvider>
          </EnvironmentProvider>
        </Router>
      </Provider>,
    );
  };
  show(lightTheme);
  const close = () => {
    root.unmount();
    // One may have waited behind another.
    while (shownSnackbar.get()) shownSnackbar.close();
    document.body.replaceChildren();
  };
  onTestFinished(close);
  const changeRows = () => SyncSubscriptionRegistry.update(TABLES);

  return {
    place,
    store,
    answers,
    writes,
    changeRows,
    signIn: (person = ana) => {
      setContextInfo({ personId: person.id, person });
      store.dispatch(userLoginDone(person));
    },
    async enterPin(person = ana) {
      const known = { language: "en", ...person, pin: "1234" };
      Object.assign(answers, { people: [known], person: known });
      await changeRows();
      await page.getByRole("button", { name: getFullName(person) }).click();
      await expect.element(page.getByText("Enter your pin")).toBeVisible();
      await userEvent.keyboard(known.pin);
    },
    signOut: () => signOut(),
    show: (theme) => flushSync(() => show(theme)),
    close,
  };
};
