import { useState } from "react";
import { TextInput } from "react-native";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { Heading, type PopupProps, usePromisePortal } from "../../components";
import { useUnsaved } from "../../components/useUnsaved";
import { isAnythingUnsaved, mayLoseAll, Routes, useHistory } from "../../router";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { OwnArea } from "./OwnArea";

const Field = ({ name }: { readonly name: string }) => {
  const [text, setText] = useState("");
  useUnsaved(text !== "");
  return <TextInput aria-label={name} value={text} onChangeText={setText} />;
};
const Popup = ({ cancel }: PopupProps) => (
  <div role="dialog">
    <Field name="Detail" />
    <button type="button" onClick={cancel}>
      Done
    </button>
  </div>
);
let answer = () => {};
const Note = () => {
  const { showPortal } = usePromisePortal();
  const history = useHistory();
  const save = () => void (answer = () => history.push("/home"));
  return (
    <OwnArea title="Note" locked={<Heading>Locked</Heading>}>
      <Field name="Text" />
      <button type="button" onClick={() => showPortal(Popup)}>
        More
      </button>
      <button type="button" onClick={save}>
        Save
      </button>
    </OwnArea>
  );
};
const ROUTES = [
  { path: "/note", component: Note },
  { path: "/home", component: () => <p>Home</p> },
  { path: "/open", component: () => <Field name="Text" /> },
];

const text = page.getByRole("textbox", { name: "Text" });
const detail = page.getByRole("textbox", { name: "Detail" });
const button = (name: string) => page.getByRole("button", { name });
const told = page.getByText("Not saved yet: Note");

const open = () => {
  const screen = drawScreen(<Routes routes={ROUTES} />, { path: "/home" });
  const { history } = screen.store;
  screen.signIn();
  history.push("/note");
  const lockPage = async () => {
    screen.signOut();
    await expect.element(page.getByRole("heading", { name: "Locked" })).toBeVisible();
  };
  return { ...screen, history, lockPage };
};

test("a page with something unsaved waits for whoever has begun it, and is in nobody's way", async () => {
  const { history, signIn, signOut, lockPage } = open();
  await text.fill("Ana's");
  await lockPage();
  signIn(ben);
  await text.fill("Ben's");
  await lockPage();
  history.unsaved.leave(() => history.startAt("/home"));
  await expect.element(page.getByText("Home")).toBeVisible();

  signIn();
  await expect.element(told).toBeVisible();
  signOut();
  await expect.element(told).not.toBeInTheDocument();
  signIn();
  await button("Continue").click();
  await expect.element(text).toHaveValue("Ana's");
  expect(history.way.map(({ pathname }) => pathname)).toEqual(["/home", "/note"]);
  await expect.element(told).not.toBeInTheDocument();

  await lockPage();
  history.push("/home");
  signIn(ben);
  history.push("/note");
  await expect.element(text).toHaveValue("Ben's");
});

test.each([
  ["leads nobody away", ben, "/note"],
  ["leads on where nobody is", null, "/home"],
])("a page that is saved after the sign-out is gone, and %s", async (_, present, path) => {
  const { history, signIn, lockPage } = open();
  await text.fill("Ana's");
  await button("Save").click();
  await lockPage();
  if (present) signIn(present);
  answer();
  await expect.poll(isAnythingUnsaved).toBe(false);
  expect(history.location.pathname).toBe(path);
});

test("another page at the same path is not taken for the one that waits", async () => {
  const { history, signIn, lockPage } = open();
  await text.fill("Ana's");
  await lockPage();
  history.replace("/note", { about: "Ben" });
  signIn();
  await expect.element(text).toHaveValue("");
  history.push("/note");
  await expect.element(text).toHaveValue("Ana's");
});

test("of two pages at the same path, the one that was left there comes back, also after somebody else", async () => {
  const { history, signIn, lockPage } = open();
  for (const about of ["Ben", "Cleo"]) {
    signIn();
    history.push("/home");
    history.push("/note", { about });
    await text.fill(about);
    await lockPage();
  }
  signIn(ben);
  await text.fill("Ben's own");
  await lockPage();
  signIn();
  await expect.element(text).toHaveValue("Cleo");
});

test("a pop-up waits together with its page", async () => {
  const { history, signIn, lockPage } = open();
  await text.fill("Ana's");
  await button("More").click();
  await detail.fill("With onions");
  await lockPage();
  history.push("/home");
  signIn();
  await expect.element(told).toBeVisible();
  await expect.element(detail).not.toBeInTheDocument();
  await button("Continue").click();
  await expect.element(detail).toHaveValue("With onions");
  await button("Done").click();
  await expect.element(text).toHaveValue("Ana's");
});

test("the next person signs out whoever is still there in place of dropping what they have begun", async () => {
  const { history, signIn } = open();
  await text.fill("Ana's");
  const goHome = () => history.unsaved.leave(() => history.push("/home"));
  goHome();
  await expect.element(page.getByText("“Log out” keeps it for Ana Ruiz.")).toBeVisible();
  await button("Log out").click();
  await expect.element(page.getByRole("heading", { name: "Locked" })).toBeVisible();
  goHome();
  await expect.element(page.getByText("Home")).toBeVisible();
  signIn();
  await button("Continue").click();
  await expect.element(text).toHaveValue("Ana's");

  const mayStart = mayLoseAll();
  await expect.element(button("Keep editing")).toBeVisible();
  await expect.element(button("Log out")).not.toBeInTheDocument();
  await button("Keep editing").click();
  expect(await mayStart).toBe(false);
});

test.each([
  ["where nothing waits for its person", "/open", DeviceMode.Shared],
  ["on somebody's own device", "/note", DeviceMode.Personal],
])("%s, a sign-out is not offered", async (_where, path, deviceMode) => {
  const { store, history } = open();
  store.dispatch(deviceAuthResponse({ deviceMode }));
  history.push(path);
  await text.fill("Warm");
  history.unsaved.leave(() => history.push("/home"));
  await expect.element(button("Keep editing")).toBeVisible();
  await expect.element(button("Log out")).not.toBeInTheDocument();
  await button("Discard").click();
  await expect.element(page.getByText("Home")).toBeVisible();
});

test("before the application starts anew, others are asked about what waits", async () => {
  const { history, signIn, lockPage } = open();
  await text.fill("Ana's");
  await lockPage();
  history.push("/home");
  signIn(ben);
  const mayStart = mayLoseAll();
  await expect.element(page.getByText("Ana Ruiz has not saved it.")).toBeVisible();
  await button("Cancel").click();
  expect(await mayStart).toBe(false);
  signIn();
  await button("Continue").click();
  await text.fill("");
  await expect.poll(isAnythingUnsaved).toBe(false);
});
