import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { Button, usePromisePortal } from "../components";
import { PersonContactInfoVisibility } from "../database/entities/company";
import { links } from "../platform/links";
import { updateSetting } from "../state/settings/deviceSettings";
import { ana, ben } from "../testing/people";
import { drawScreen } from "../testing/screen";
import { ContactDrawer } from "./ContactDrawer";

const roles = [{ id: "cook" }];
const used = { isActive: true, isPrimary: true };

const draw = (contacts: object) => {
  const Screen = () => {
    const { showPortal } = usePromisePortal();
    return (
      <Button onPress={() => showPortal(ContactDrawer, { person: { ...ben, roles, ...contacts } })}>
        Ben
      </Button>
    );
  };
  const screen = drawScreen(<Screen />);
  screen.store.dispatch(updateSetting("showPersonContactInfo", PersonContactInfoVisibility.SAME_ROLE_INFO));
  return screen;
};
const button = (name: string) => page.getByRole("button", { name, exact: true });

beforeEach(() => page.viewport(390, 844));

test("somebody in the same role can write, call and text, and stays where they are", async () => {
  const open = vi.spyOn(links, "open").mockResolvedValue();
  const phoneNumbers = [{ ...used, number: 491712345678, typedNumber: "+49 171 2345678" }];
  const { signIn } = draw({ phoneNumbers, emails: [{ ...used, email: "ben@example.com" }] });
  signIn({ ...ana, roles });
  await button("Ben").click();
  await expect.element(page.getByRole("dialog", { name: "Ben Adler" })).toBeVisible();
  await expect.element(page.getByText("+49 171 2345678")).toBeVisible();
  for (const name of ["Email button", "Call button", "Text button"]) await button(name).click();
  expect(open.mock.calls.flat()).toEqual([
    "mailto:ben@example.com",
    "tel:+491712345678",
    "sms:+491712345678",
  ]);
  await button("Back Button").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("nobody who is not signed in reads a number", async () => {
  draw({ phoneNumbers: [{ ...used, number: 15550100199 }] });
  await button("Ben").click();
  await expect.element(page.getByText("Ben Adler")).toBeVisible();
  await expect.element(page.getByText("15550100199")).not.toBeInTheDocument();
  await expect.element(button("Call button")).not.toBeInTheDocument();
});
