/*
 * Checks that text somebody has begun survives a lost connection and a sign-out, and comes back
 * only for the person who wrote it. A form with one field takes the place of the schedule's
 * routes, while the store switches the connection and the signed-in person.
 */
import { useState } from "react";
import { TextInput } from "react-native";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { useUnsaved } from "../../components/useUnsaved";
import { updateSyncItem } from "../../state/syncInfo";
import { ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { EXTERNAL_ROOT_PATH } from "../paths";
import Schedule from "./Schedule";

const Request = () => {
  const [reason, setReason] = useState("");
  useUnsaved(reason !== "");
  return <TextInput aria-label="Reason" value={reason} onChangeText={setReason} />;
};

// Vitest moves this call above the imports, so `Request` may be read only inside
// `getScheduleRoutes`, not while the factory itself runs.
vi.mock("./routes", () => ({
  getScheduleRoutes: () => [{ path: "/schedule", component: Request, isFrame: true }],
}));

const reason = page.getByRole("textbox", { name: "Reason" });
const login = page.getByRole("button", { name: "Log in with PIN" });

test("what somebody has begun waits for a connection and for them, not for the next person", async () => {
  const { store, signIn, signOut } = drawScreen(<Schedule />, { path: EXTERNAL_ROOT_PATH });
  const setConnection = (status: "none" | "wifi") =>
    store.dispatch(updateSyncItem("connectivityStatus", status));
  await expect.element(page.getByText("Schedule Locked.")).toBeVisible();
  signIn();
  await reason.fill("Surgery");

  setConnection("none");
  await expect.element(page.getByText("You’re offline.")).toBeVisible();
  await expect.element(reason).not.toBeInTheDocument();
  // The field is out of the document by now, yet leaving must still ask. "Keep editing" drops the
  // callback, so the push to `/lists` doesn't happen.
  store.history.unsaved.leave(() => store.history.push("/lists"));
  await page.getByRole("button", { name: "Keep editing" }).click();
  expect(store.history.location.pathname).toBe(EXTERNAL_ROOT_PATH);
  setConnection("wifi");
  await expect.element(reason).toHaveValue("Surgery");

  signOut();
  await expect.element(login).toBeVisible();
  signIn();
  await expect.element(reason).toHaveValue("Surgery");
  signOut();
  await expect.element(login).toBeVisible();
  // Ben gets an empty field, and the first person's text has to outlast his turn as well.
  signIn(ben);
  await expect.element(reason).toHaveValue("");
  signIn();
  await expect.element(reason).toHaveValue("Surgery");
});
