import { expect, onTestFinished, test } from "vitest";
import { page } from "vitest/browser";
import { LoginButton } from "../../auth/components/LoginButton";
import { setAppLanguage } from "../../core/languages";
import spanish from "../../core/languages/tables/es.json";
import { CAPTURED_PATH } from "../../platform/camera";
import { files } from "../../platform/files";
import { DeviceMode, deviceAuthResponse } from "../../state/auth/deviceAuth";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { failing } from "../../testing/answers";
import { deferred } from "../../testing/deferred";
import { ana, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { showProfile } from "./showProfile";

const north = { id: "north", displayName: "North" };
const phone = { id: "phone", number: 2075550142, isPrimary: false, carrier: north };
const person = { ...ana, preferredLanguage: "en", phoneNumbers: [phone], emails: [] };
const mobileCarriers = [{ id: "south", displayName: "South" }, north];

const press = (name: string | RegExp) => page.getByRole("button", { name }).click();
const row = (name: string) => page.getByRole("button", { name });

const openProfile = async (known: object = person) => {
  const screen = drawScreen(<LoginButton showProfile={showProfile} />, {
    answers: { person: known, mobileCarriers },
  });
  screen.signIn(ana);
  await press(/Ana Ruiz. Show profile/);
  await expect.element(page.getByRole("dialog", { name: "My Profile" })).toBeVisible();
  return screen;
};
const chooseSpanish = async () => {
  await press("View Preferred Language: English");
  await page.getByRole("radio", { name: /Español/ }).click();
};

test("what somebody chooses is saved at once, and their session has the new language", async () => {
  const { answers, changeRows, store, writes } = await openProfile();
  answers.updatePerson = async () => {
    answers.person = { ...person, preferredLanguage: "es" };
    return { person: answers.person };
  };
  onTestFinished(() => setAppLanguage("en"));
  await chooseSpanish();
  await expect.element(page.getByText(spanish["Language preference saved."])).toBeVisible();
  await setAppLanguage("en");
  await expect.element(row("View Preferred Language: Spanish")).toBeVisible();
  await expect.poll(() => selectAuthedPerson(store.getState()).preferredLanguage).toBe("es");

  await press("View Phone Carrier: North");
  await page.getByRole("radio", { name: "South" }).click();
  await expect.element(page.getByText("Phone carrier saved.")).toBeVisible();
  await changeRows();
  expect(writes.map(({ input }) => input)).toMatchObject([
    { id: ana.id, preferredLanguage: "es", language: "es" },
    { id: ana.id, mobileCarrierId: "south" },
  ]);
});

test("a choice that could not be saved is said, and not shown", async () => {
  const { answers, store } = await openProfile();
  answers.updatePerson = failing("The disk is full");
  await chooseSpanish();
  await expect.element(page.getByText("Your preference could not be saved.")).toBeVisible();
  await expect.element(row("View Preferred Language: English")).toBeVisible();
  expect(selectAuthedPerson(store.getState()).preferredLanguage).toBeUndefined();
});

test("it goes with its person, whose late change reaches nobody else and whose photo waits for them", async () => {
  const screen = await openProfile();
  const written = deferred<void>();
  screen.answers.updatePerson = async () => {
    await written.promise;
    return { person: { ...person, preferredLanguage: "es" } };
  };
  await chooseSpanish();
  await expect.poll(() => screen.writes).toHaveLength(1);
  await press("Change picture");
  await press("Take a photo");
  await press("Take Picture");
  await expect.element(page.getByRole("button", { name: "Retake" })).toBeVisible();
  screen.signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  written.resolve();
  await screen.changeRows();
  expect(selectAuthedPerson(screen.store.getState())).toEqual({});
  screen.answers.person = ben;
  screen.signIn(ben);
  await press(/Ben Adler. Show profile/);
  await expect.element(page.getByRole("heading", { name: "Ben Adler" })).toBeVisible();
  screen.signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  screen.signIn(ana);
  await press("Retake");
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([]);
});

test("a phone without a number has no carrier to choose", async () => {
  await openProfile({ ...person, phoneNumbers: [{ ...phone, number: null }] });
  await expect.element(page.getByRole("textbox", { name: "Phone Number" })).toHaveValue("None");
  await expect.element(row("View Phone Carrier: North")).not.toBeInTheDocument();
});

test("people leave a shared device at once, and their own after a question", async () => {
  const { store, signIn } = await openProfile();
  await press("LOGOUT");
  await expect.element(page.getByRole("button", { name: "Log in" })).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  signIn(ana);
  await expect.element(page.getByRole("button", { name: "Log out" })).not.toBeInTheDocument();
  await press(/Ana Ruiz. Show profile/);
  await press("SIGN OUT");
  await press("Cancel");
  await expect.element(page.getByRole("dialog", { name: "My Profile" })).toBeVisible();
});
