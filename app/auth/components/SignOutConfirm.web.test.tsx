import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { mayDiscard } from "../../components/useUnsaved";
import { createUnsaved } from "../../router";
import { drawScreen } from "../../testing/screen";
import { SignOutConfirm } from "./SignOutConfirm";

const { sendLastChanges, checkHasUnsent, signOutOfDevice } = vi.hoisted(() => ({
  sendLastChanges: vi.fn(),
  checkHasUnsent: vi.fn(),
  signOutOfDevice: vi.fn(),
}));
vi.mock("../../sync/sendLastChanges", () => ({ sendLastChanges }));
vi.mock("../../sync/unsent", () => ({ checkHasUnsent }));
vi.mock("../reset", () => ({ signOutOfDevice }));

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

test("whoever leaves their device is warned of what they would lose, and of nothing else", async () => {
  drawScreen(<SignOutConfirm open requestClose={() => {}} cancel={() => {}} complete={() => {}} />);
  const release = createUnsaved().hold(mayDiscard);
  await press("Sign Out");
  await press("Keep editing");
  release();
  expect(sendLastChanges).not.toHaveBeenCalled();
  checkHasUnsent.mockResolvedValueOnce(true);
  await press("Sign Out");
  await expect.element(page.getByRole("alert").getByText(/has not reached the server yet/)).toBeVisible();
  expect(signOutOfDevice).not.toHaveBeenCalled();
  // The second press tries to send the changes again.
  await press("Sign out anyway");
  await expect.poll(() => signOutOfDevice.mock.calls.length).toBe(1);
  expect(sendLastChanges).toHaveBeenCalledTimes(2);
});
