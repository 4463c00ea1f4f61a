import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { createRoot, type Root } from "react-dom/client";
import { Provider } from "react-redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { AuthProvider } from "../../../auth/components/AuthProvider";
import { userLoginDone } from "../../../auth/state/actions";
import { deviceAuthReducer } from "../../../auth/state/deviceAuth";
import { personAuthReducer } from "../../../auth/state/personAuth";
import { setContextInfo } from "../../../core/context";
import { toGlobalId } from "../../../core/globalId";
import { i18nReducer } from "../../../core/i18n";
import { connectStore } from "../../../core/store/bridge";
import { toasterReducer } from "../../../core/toaster";
import { EnvironmentProvider } from "../../../graphql/client";
import { deferred } from "../../../graphql/client/deferred";
import type { LocalOperation, LocalResult } from "../../../graphql/execution";
import { createHistory, Router } from "../../../shell/router";
import { syncInfoReducer } from "../../../sync/state/syncInfo";
import { listsReducer } from "../../state/lists";
import { ListDisplayQueryWrapper } from "./ListDisplayQueryWrapper";

const { executeLocal } = vi.hoisted(() => ({
  executeLocal: vi.fn<(operation: LocalOperation) => Promise<LocalResult>>(),
}));
vi.mock("../../../graphql/execution", () => ({ executeLocal }));
vi.mock("../../../database", () => ({
  dbManager: { connections: { read: { getRepository: () => ({ exists: async () => true }) } } },
}));

const ana = { id: toGlobalId("Person", "a"), firstName: "Ana", lastName: "Ruiz" };
const item = (id: string, type: string, text: string) => ({
  id,
  isDisplayed: true,
  itemTemplate: { id: `${id}-template`, type, text, localizedTexts: [], isRequired: true },
});

/** Each test has items of its own, since answers that are not saved yet outlive a screen. */
let listId: string;
let check: string;
let entry: string;
/** What the mutations answer, one after another, and what they were asked to write. */
let writes: { resultText?: string; resultDouble?: number }[];
let answerWrite: () => Promise<LocalResult>;
let root: Root;
let tests = 0;

beforeEach(() => {
  tests += 1;
  listId = toGlobalId("ListInstance", `list${tests}`);
  check = `check${tests}`;
  entry = `entry${tests}`;
  writes = [];
  answerWrite = async () => ({ data: { updateListInstanceFromItemResultsChange: null } });
  executeLocal.mockImplementation(async ({ text, variables = {} }) => {
    if (text.startsWith("mutation")) {
      const { itemResults } = variables.input as { readonly itemResults: typeof writes };
      writes.push(...itemResults);
      return answerWrite();
    }
    const itemResults = [item(check, "CHECKMARK", "Lights are on"), item(entry, "SHORT_ENTRY", "Soup")];
    return { data: { listInstance: { id: listId, incompleteCount: 2, itemResults } } };
  });

  const store = configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      i18n: i18nReducer,
      lists: listsReducer,
      personAuth: personAuthReducer,
      syncInfo: syncInfoReducer,
      toaster: toasterReducer,
    }),
  });
  connectStore({ ...store, onAction: () => () => {} });
  setContextInfo({ personId: ana.id });
  store.dispatch(userLoginDone(ana));
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "display: flex; height: 600px";
  root = createRoot(place);
  root.render(
    <Provider store={store}>
      <Router history={createHistory()}>
        <AuthProvider>
          <EnvironmentProvider>
            <ListDisplayQueryWrapper listInstanceId={listId} />
          </EnvironmentProvider>
        </AuthProvider>
      </Router>
    </Provider>,
  );
});
afterEach(() => {
  root.unmount();
  document.body.replaceChildren();
});

const checkbox = page.getByRole("checkbox", { name: "Lights are on" });
const field = page.getByRole("textbox", { name: "Soup" });

test("a tap shows before it is written, and stays busy until then", async () => {
  const written = deferred<LocalResult>();
  answerWrite = () => written.promise;
  await checkbox.click();
  await expect.element(checkbox).toBeChecked();
  await expect.element(checkbox).toHaveAttribute("aria-busy", "true");
  written.resolve({
    data: {
      updateListInstanceFromItemResultsChange: {
        itemResults: [{ id: check, resultDouble: 1, completionTimestamp: 1, person: ana }],
      },
    },
  });
  await expect.element(checkbox).not.toHaveAttribute("aria-busy", "true");
  await expect.element(checkbox).toBeChecked();
});

test("an answer that could not be written says so, keeps what was typed, and can be tried again", async () => {
  answerWrite = async () => ({ errors: [{ message: "disk full" }] });
  await checkbox.click();
  await field.fill("Tomato");
  await userEvent.tab();
  await expect.poll(() => page.getByText("This answer is not saved yet.").elements()).toHaveLength(2);
  await expect.element(checkbox).not.toBeChecked();
  await expect.element(field).toHaveValue("Tomato");

  answerWrite = async () => ({
    data: {
      updateListInstanceFromItemResultsChange: {
        itemResults: [{ id: entry, resultText: "Tomato", completionTimestamp: 1, person: ana }],
      },
    },
  });
  await page.getByRole("button", { name: "Try again" }).last().click();
  await expect.poll(() => page.getByText("This answer is not saved yet.").elements()).toHaveLength(1);
  expect(writes.at(-1)).toMatchObject({ itemResultId: entry, resultText: "Tomato" });
});

test("what was typed is saved when the list is left at once", async () => {
  await field.fill("Chowder");
  expect(writes).toEqual([]);
  root.render(null);
  await expect.poll(() => writes).toMatchObject([{ itemResultId: entry, resultText: "Chowder" }]);
});
