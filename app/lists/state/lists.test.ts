/*
 * Checks the state of the lists in two ways. The first test adds `ListsModule` to a dynamic store
 * and fills a database, so that a dispatched sign-in leads to the rights being read from there.
 * The others fold actions through the reducer alone, without a store.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { createDynamicStore } from "../../core/store/dynamicStore";
import {
  enableManualEntryOverrideWarning,
  listsReducer,
  revertListState,
  selectCanManageList,
  setAuthedUserManageableListTemplateIds,
  toggleLockedAssignment,
  toggleSweptItems,
  updateItemUuid,
  updateSelectedPersonToAssignTo,
  updateSelectedResultId,
} from "../../items/state/lists";
import { personAuthReducer, userLoginDone, userLogoutDone } from "../../state/auth/personAuth";
import { addTemplate } from "../../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { ListsModule } from "./ListsModule";

beforeEach(() => openLocation());
afterEach(leaveLocation);

test("the rights to manage lists come with the sign-in and go with the sign-out", async () => {
  const template = await addTemplate("managed", []);
  await insert("Group", [{ id: idOf("chefs"), active: 1 }]);
  await insert("PersonHasGroup", [{ id: idOf("m"), personId: PERSON, groupId: idOf("chefs"), active: 1 }]);
  // The right reaches the person in two steps: `PERSON` belongs to the group, and the group has
  // the permission on the template.
  await insert("ListPermission", [{ listId: template, groupId: idOf("chefs"), permissionType: 2 }]);

  const reducers = { personAuth: personAuthReducer };
  const store = createDynamicStore({ reducers, middleware: [], onUncaughtError: vi.fn() });
  connectStore({ getState: () => store.getState(), dispatch: store.dispatch, onAction: () => () => {} });
  store.addModules([ListsModule]);
  const mayManage = () => selectCanManageList(store.getState(), toGlobalId("ListTemplate", template));

  const signIn = () => store.dispatch(userLoginDone({ id: toGlobalId("Person", PERSON) }));
  signIn();
  // The code that answers is loaded with the first query.
  await vi.waitFor(() => expect(mayManage()).toBe(true));
  store.dispatch(userLogoutDone());
  expect(mayManage()).toBe(false);

  // The sign-out follows at once, before the rights can have been read. An answer that comes late
  // must not bring them back.
  signIn();
  store.dispatch(userLogoutDone());
  await new Promise((resolve) => setImmediate(resolve));
  expect(mayManage()).toBe(false);
});

test("a sign-out closes what the person had open, and keeps how the lists are shown", () => {
  const after = (...done: readonly Parameters<typeof listsReducer>[1][]) =>
    done.reduce(listsReducer, listsReducer(undefined, { type: "" }));
  const untouched = after();
  // With nothing to clear, the reducer must hand back the very same object, hence `toBe` and not
  // `toEqual`.
  expect(listsReducer(untouched, userLogoutDone())).toBe(untouched);
  const left = after(
    updateSelectedResultId("item"),
    enableManualEntryOverrideWarning(true),
    updateSelectedPersonToAssignTo({ id: PERSON }),
    toggleLockedAssignment(),
    toggleSweptItems(),
    userLogoutDone(),
  );
  // The one toggle outlives the sign-out, while the selected result, the warning, the person and
  // the lock are back at their first values.
  expect(left).toEqual({ ...untouched, isSweptToggleOn: false });
});

test("a new try after a crash begins anew, with the rights that there were", () => {
  const before = [setAuthedUserManageableListTemplateIds(["t"]), updateItemUuid("item"), revertListState()];
  const once = before.reduce(listsReducer, listsReducer(undefined, { type: "" }));
  expect(once).toMatchObject({ itemUuid: "", authedUserManageableListTemplateIds: ["t"] });
  // Both tries may fall into the same millisecond, and the timestamp must still grow.
  const again = listsReducer(once, revertListState());
  expect(again.stateRevertedTimestamp).toBeGreaterThan(once.stateRevertedTimestamp);
});
