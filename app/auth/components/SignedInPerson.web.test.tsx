import { expect, test, vi } from "vitest";
import { selectAuthedPerson, selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { ana } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { SignedInPerson } from "./SignedInPerson";

test("rights follow what a manager changes, and whoever has left is signed out", async () => {
  const { store, answers, changeRows, signIn } = drawScreen(<SignedInPerson />, {
    answers: { person: { ...ana, isActive: true } },
  });
  signIn();
  const role = { id: "r1", name: "Chef", isDeviceAdmin: true };
  answers.person = { ...ana, isActive: true, roles: [role] };
  await changeRows();
  await vi.waitFor(() => expect(selectIsDeviceAdmin(store.getState())).toBe(true));

  answers.person = { ...ana, isActive: false, roles: [role] };
  await changeRows();
  await vi.waitFor(() => expect(selectAuthedPerson(store.getState())).toEqual({}));
});
