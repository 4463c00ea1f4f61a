import { createRoot, type Root } from "react-dom/client";
import { Provider } from "react-redux";
import { combineReducers, createStore } from "redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { Button, PromisePortal } from "../components";
import { setContextInfo } from "../core/context";
import { toGlobalId } from "../core/globalId";
import { dbManager } from "../database";
import { getFullPath } from "../database/paths";
import { files } from "../platform/files";
import { personAuthReducer, userLoginDone } from "../state/auth/personAuth";
import { SmartImageModal } from "./SmartImageModal";

const LOCATION = "a".repeat(32);
const FILE = "b".repeat(32);
const PICTURE =
  '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300"><rect width="400" height="300" fill="teal"/></svg>';

let root: Root;
const store = createStore(combineReducers({ personAuth: personAuthReducer }));

beforeEach(async () => {
  await dbManager.useDB(`${LOCATION}.db`);
  const { write } = dbManager.connections;
  const repository = write.getRepository("File");
  repository.createTable();
  repository.create({ id: FILE, locationId: LOCATION, local: `${FILE}.svg`, fileExtension: "svg" });
  await repository.save({ skipDirtyEvents: true });
  await files.write(getFullPath(`${FILE}.svg`, LOCATION), new Blob([PICTURE], { type: "image/svg+xml" }));
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "position: fixed; inset: 0; display: flex";
  root = createRoot(place);
  root.render(
    <Provider store={store}>
      <PromisePortal.Provider>{null}</PromisePortal.Provider>
    </Provider>,
  );
  await new Promise(requestAnimationFrame);
});
afterEach(async () => {
  root.unmount();
  await dbManager.closeAllConnections();
});

test("shows a file by its id to the person who opened it, and offers what they may do with it", async () => {
  const onRemove = vi.fn();
  const fileId = toGlobalId("CompanyFile", FILE);
  const renderActionMenu = ({ complete }: { readonly complete: (data: unknown) => void }) => (
    <Button onPress={() => complete("edit")}>Edit</Button>
  );
  const removed = PromisePortal.showPortalAsync(SmartImageModal, {
    fileId,
    title: "Shelf",
    onRemove,
    renderActionMenu,
  });
  await expect.poll(() => document.querySelector("img")?.naturalWidth).toBe(400);
  await expect.element(page.getByRole("button", { name: "Edit" })).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Remove" }).click();
  expect([(await removed).cancelled, onRemove.mock.calls.length]).toEqual([true, 1]);

  setContextInfo({ personId: "p" });
  store.dispatch(userLoginDone({ id: "p", firstName: "Ann", lastName: "Lee" }));
  const edited = PromisePortal.showPortalAsync(SmartImageModal, { fileId, title: "Shelf", renderActionMenu });
  await page.getByRole("button", { name: "Edit" }).click();
  expect(await edited).toEqual({ cancelled: false, data: "edit" });

  const onlyShown = PromisePortal.showPortalAsync(SmartImageModal, { fileId, title: "Shelf" });
  await expect.element(page.getByRole("dialog", { name: "Shelf" })).toBeVisible();
  setContextInfo({ personId: null });
  expect((await onlyShown).cancelled).toBe(true);
});
