/*
 * Drives the whole library screen in a browser, with prepared answers in place of a server. Each
 * test draws the screen through `open`, acts as a user would, and changes the answers, the person
 * or the store to see how open pop-ups follow. Answers are replaced before the step that makes the
 * screen read again, since a later replacement could come too late. The covered paths are folders,
 * search, stars, viewing, printing, and adding a film or picture.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { leavePopups } from "../../components/portal/leavePopups";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { NETWORK_STATUS } from "../../core/constants";
import { DeviceAccessInformationLibrary } from "../../database/entities";
import { files } from "../../platform/files";
import { pictures } from "../../platform/pictures";
import { createUnsaved } from "../../router";
import { DeviceMode, deviceAuthResponse } from "../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { updateSetting } from "../../state/settings/deviceSettings";
import { updateSyncItem } from "../../state/syncInfo";
import { failing } from "../../testing/answers";
import { newFinger } from "../../testing/fingers";
import { ana, asManager } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import Info from "./Info";

/**
 * Chowder carries its own HTML and so has content from the start. The manual has neither a path
 * nor HTML, which makes it the file that is still to come.
 */
const chowder = { id: "chowder", name: "Chowder", fileExtension: "html", html: "<p>Clams</p>" };
const manual = { id: "manual", name: "Dishwasher", fileExtension: "pdf", fileURI: null, html: null };
const informationCategories = [
  {
    id: "kitchen",
    name: "Kitchen",
    subcategories: [
      { id: "recipes", name: "Recipes", files: [chowder, manual] },
      { id: "plans", name: "Plans", files: [] },
    ],
  },
];
const manager = asManager(ana);

/**
 * Answers given by a test are spread last, so they replace the defaults of the same name.
 */
const open = (path = "/info", answers = {}) =>
  drawScreen(<Info />, {
    path,
    answers: { informationCategories, person: { id: ana.id, favoriteFiles: [] }, ...answers },
  });
/**
 * `exact` keeps "Star" from also matching "Starred". It has no effect on a pattern, which tests
 * use where the accessible name goes on after the title.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const press = (name: string | RegExp) => button(name).click();

// The size of a phone held upright, at which the tests move through folders with the back button.
beforeEach(() => page.viewport(390, 844));

test("folders open one in another, and the way back leads out of them", async () => {
  const { store } = open();
  await press(/^Kitchen/);
  await press(/^Recipes/);
  await expect.element(button("Chowder, File button")).toBeVisible();
  expect(store.history.location.pathname).toBe("/info/recipes");
  // The first step back goes from Recipes to Kitchen, where Plans is its neighbour. The second
  // reaches the top.
  await press("Back button");
  await expect.element(button(/^Plans/)).toBeVisible();
  await press("Back button");
  await expect.element(page.getByRole("heading", { name: "Library" })).toBeVisible();
  // Nobody has signed in here, so the starred folder offers a login instead of files.
  await press(/^Starred/);
  await expect.element(button("Log in with pin")).toBeVisible();
});

test("whoever searches for a folder of their role is told to log in", async () => {
  // Answers by the search text: "Wine" is part of "Wines" and gives a folder, "Soup" is not and
  // gives none. The folder is absent from `informationCategories`, so the visible library cannot
  // find it.
  const informationSubcategories = ({ filter }: { readonly filter: { readonly search?: string } }) =>
    "Wines".includes(filter.search ?? "") ? [{ id: "wines" }] : [];
  const { signIn } = open("/info", { informationSubcategories });
  await press("Search");
  const search = page.getByRole("dialog").getByRole("searchbox");
  const login = page.getByRole("dialog").getByRole("button", { name: "Log in" });
  await search.fill("Soup");
  await expect.element(page.getByText("Nothing matches your search.")).toBeVisible();
  await expect.element(login).not.toBeInTheDocument();
  await search.fill("Wine");
  await expect.element(login).toBeVisible();
  // The search text stays the same, so only the change of person can remove the hint.
  signIn();
  await expect.element(login).not.toBeInTheDocument();
});

test("a file that is not here says whether it is coming", async () => {
  const { store } = open("/info/recipes");
  // The manual is missing in both cases. Only the network state differs, and with it the message.
  store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  await expect.element(page.getByText("Downloading")).toBeVisible();
  store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await expect.element(page.getByText("Download paused")).toBeVisible();
});

test("what can be done with a held file stays when the finger lifts", async () => {
  open("/info/recipes");
  await expect.element(button("Chowder, File button")).toBeVisible();
  // The finger needs coordinates of the window, so it is put 20 pixels inside the corner of the
  // button.
  const { x, y } = button("Chowder, File button").element().getBoundingClientRect();
  const finger = newFinger();
  await finger.touch(x + 20, y + 20);
  await expect.element(page.getByRole("dialog", { name: "Chowder" })).toBeVisible();
  // The listener must be there before the finger lifts, or the event would be over before anybody
  // waited for it.
  const lifted = new Promise<Event>((resolve) =>
    window.addEventListener("touchend", resolve, { once: true }),
  );
  await finger.lift();
  // Otherwise a browser presses what is there by now, which closes it.
  expect((await lifted).defaultPrevented).toBe(true);
});

test("a star is the signed-in person's, and one that could not be saved says so", async () => {
  const { signIn, answers, writes } = open("/info/recipes");
  signIn();
  answers.updatePersonsFavoriteFiles = failing("disk full");
  const star = "Chowder, Star button";
  await press(star);
  await expect.element(page.getByText("The star could not be saved.")).toBeVisible();
  // The failed attempt must leave the file without a star, so that the next press asks for a star
  // again and does not take one away.
  answers.updatePersonsFavoriteFiles = { person: { id: ana.id, favoriteFiles: [{ id: "chowder" }] } };
  await press(star);
  await expect.element(button(star)).toHaveAttribute("aria-pressed", "true");
  await press(star);
  // Writes are recorded even if they fail. The first two presses both ask for 1, and the third, on
  // a file that is starred by then, asks for 0.
  await expect
    .poll(() => writes.map(({ input }) => [input.fileId, input.active]))
    .toEqual([
      ["chowder", 1],
      ["chowder", 1],
      ["chowder", 0],
    ]);
});

test("a search leads to a folder, and loses what only the person who left may see", async () => {
  const { signIn, signOut, answers, store } = open();
  signIn();
  await press("Search");
  // Keys go to whatever has the focus, so typing must wait until the field has it.
  await expect.element(page.getByRole("searchbox")).toHaveFocus();
  await userEvent.keyboard("soup");
  await press("Clear input");
  // Typed without another click: clearing the input has to leave the focus in the field. The
  // capitals must still find "Recipes".
  await userEvent.keyboard("RE");
  await expect.element(button(/^Chowder/)).not.toBeInTheDocument();
  await press("Recipes");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(store.history.location.pathname).toBe("/info/recipes");

  await press("Search");
  await expect
    .element(page.getByRole("dialog").getByRole("button", { name: "Chowder, File button" }))
    .toBeVisible();
  // Emptied before the person leaves, so that what is read for nobody no longer contains Chowder.
  answers.informationCategories = [];
  signOut();
  await expect.element(page.getByText("Chowder")).not.toBeInTheDocument();
});

test("a file that is open goes with the person who may see it, unless others may too", async () => {
  const { signIn, signOut, answers, store } = open("/info/recipes");
  signIn();
  await press("Chowder, File button");
  await expect.element(page.getByRole("dialog", { name: "Chowder" })).toBeVisible();
  // The answers are still the same, so the file may be seen without a person too and the viewer
  // has to stay.
  signOut();
  // Waits until the store has no person. Signing in at once could hide that there was a moment
  // without one.
  await expect.poll(() => selectAuthedPersonId(store.getState())).toBeUndefined();
  signIn();
  // This button belongs to the open viewer, so pressing it also proves that the viewer outlived
  // both changes.
  await press("More");
  await expect.element(button("Star")).toBeVisible();
  answers.informationCategories = [];
  // This time the library is empty for whoever comes next, so both the viewer and the actions
  // above it must close.
  signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a file that is withdrawn closes where it is open, and its neighbours stay", async () => {
  const names = ["Bisque", "Chowder", "Gumbo"];
  const offer = (...offered: readonly string[]) => {
    // Each copy needs an id of its own, as files are told apart by id. The name serves as both.
    const soups = offered.map((name) => ({ ...chowder, id: name, name }));
    return [
      { id: "kitchen", name: "Kitchen", subcategories: [{ id: "recipes", name: "Recipes", files: soups }] },
    ];
  };
  const { answers, changeRows } = open("/info/recipes", { informationCategories: offer(...names) });
  const dialog = (name: string) => page.getByRole("dialog", { name });
  await press("Chowder, File button");
  // Chowder is the second of three, so there is a file before it.
  await expect.element(button("prev button")).toBeEnabled();
  answers.informationCategories = offer("Chowder", "Gumbo");
  await changeRows();
  // Without Bisque, Chowder moves from index 1 to 0. The viewer must follow the file and not the
  // index, which would now show Gumbo.
  await expect.element(button("prev button")).toBeDisabled();
  await expect.element(dialog("Chowder")).toBeVisible();
  await press("next button");
  await expect.element(dialog("Gumbo")).toBeVisible();
  await press("More");
  await expect.element(button("Star")).toBeVisible();
  // Gumbo is withdrawn while its actions lie above the viewer. Both must go, although Chowder is
  // still on offer.
  answers.informationCategories = offer("Chowder");
  await changeRows();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await expect.element(button("Chowder, File button")).toBeVisible();
});

test("a file that came while it was open can be printed", async () => {
  const { answers, changeRows } = open("/info/recipes");
  await press(/^Dishwasher, .*File button/);
  await press("More");
  await expect.element(button("Star")).toBeVisible();
  // With neither a path nor HTML, `isPrintAvailable` says no, although a PDF is a printable kind.
  await expect.element(button("Print")).not.toBeInTheDocument();
  const here = { ...manual, fileURI: "media/manual.pdf" };
  const files = [chowder, here];
  answers.informationCategories = [
    { id: "kitchen", name: "Kitchen", subcategories: [{ id: "recipes", name: "Recipes", files }] },
  ];
  // The actions were opened with the old record. Print can only appear if they look the file up
  // again by its id.
  await changeRows();
  await expect.element(button("Print")).toBeVisible();
});

test("somebody's own device shows the library only where the company wants it", async () => {
  const { signIn, store } = open();
  signIn(manager);
  // Shows that this manager has the button at first, so that its absence below comes from the
  // device mode and the setting.
  await expect.element(button("Add media")).toBeVisible();
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  store.dispatch(
    updateSetting("deviceAccessInformationLibrary", DeviceAccessInformationLibrary.AccessWithGeofence),
  );
  // Waiting for the gate first makes sure that the buttons are looked for after the change.
  await expect.element(page.getByText("Location access required.")).toBeVisible();
  await expect.element(button("Add media")).not.toBeInTheDocument();
  await expect.element(button("Search")).not.toBeInTheDocument();
});

test("a new film stays until the library has it", async () => {
  const path = "captured/film.mp4";
  // The film is really written, because the test later asks whether it still exists. Only the
  // picker is replaced.
  await files.write(path, "film");
  vi.spyOn(pictures, "choose").mockResolvedValue([path]);
  const { signIn, answers, writes, changeRows } = open("/info/plans");
  signIn(manager);
  await press("Add media");
  await press("Choose from this device");
  await press("Kitchen");
  await press("Recipes");
  await page.getByRole("textbox", { name: "Name" }).fill("How to fillet");
  // The name was typed while Recipes was chosen, and must survive the change to Plans.
  await press("Back button");
  await press("Plans");

  answers.createInformationFile = failing("disk full");
  await press("Save");
  await expect.element(page.getByText("The file could not be saved. It is still here.")).toBeVisible();
  // A failed save must keep the only copy of the film, or there would be nothing left to try again
  // with.
  expect(await files.exists(path)).toBe(true);

  await press("Dismiss");
  // Ana without the manager's rights is refused, and the form stays open for the next person.
  signIn(ana);
  await press("Save");
  await expect.element(page.getByText("Only people who manage this location can add files.")).toBeVisible();

  SnackbarManager.hide();
  signIn(manager);
  // The film enters the library and the screen reads it before the save is answered, so the new
  // file is already there when success is reported.
  answers.createInformationFile = async () => {
    const film = { id: "film", name: "How to fillet", fileExtension: "mp4", fileURI: path };
    const plans = { id: "plans", name: "Plans", files: [film] };
    answers.informationCategories = [{ id: "kitchen", name: "Kitchen", subcategories: [plans] }];
    await changeRows();
    return { companyFile: { id: "film" } };
  };
  await press("Save");
  await expect.element(page.getByText("How to fillet is in the library.")).toBeVisible();
  await expect.element(button("How to fillet, File button")).toBeVisible();
  const wanted = { name: "How to fillet", local: path, fileExtension: "mp4", subcategoryId: "plans" };
  // Lists must also agree in length, so there were exactly two writes: the failed one and the
  // last. The refused attempt wrote nothing.
  expect(writes.map(({ input }) => input)).toMatchObject([wanted, wanted]);
});

test("whoever gives a new film up is asked once, whichever way they leave", async () => {
  const path = "captured/film.mp4";
  await files.write(path, "film");
  vi.spyOn(pictures, "choose").mockResolvedValue([path]);
  open().signIn(manager);
  await press("Add media");
  await press("Choose from this device");
  await press("Kitchen");
  // The first Escape only leaves the chosen folder. The second gives up the film and raises the
  // question.
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByText("Choose a folder")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await press("Discard");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The file may be removed a moment after the dialog has closed, so this asks repeatedly.
  await expect.poll(() => files.exists(path)).toBe(false);
});

test("a notification leads out of a folder that was chosen for a new film, after one question", async () => {
  vi.spyOn(pictures, "choose").mockResolvedValue(["captured/film.mp4"]);
  open().signIn(manager);
  await press("Add media");
  await press("Choose from this device");
  await press("Kitchen");
  const openScreen = vi.fn();
  // Stands in for the notification: the callback opens its screen once the pop-ups are gone.
  leavePopups(createUnsaved(), openScreen);
  await press("Discard");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // One Discard has to be enough for all open layers, and the screen may not open twice.
  expect(openScreen).toHaveBeenCalledOnce();
});

test("a picture that this device cannot read says so, and leaves nothing behind", async () => {
  const path = "captured/picture";
  // Neither the path nor the content tells of a picture format, so reading it as a picture must
  // fail.
  await files.write(path, "of a kind that only its maker knows");
  vi.spyOn(pictures, "choose").mockResolvedValue([path]);
  open().signIn(manager);
  await press("Add media");
  await press("Choose from this device");
  await expect.element(page.getByText(/^This device cannot read that picture/)).toBeVisible();
  await expect.poll(() => files.exists(path)).toBe(false);
});
