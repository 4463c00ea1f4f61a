/*
 * Checks what the application says when the browser can't store, and that it blames the browser
 * only when that is the cause. Failures are made by a quota, by settings, or by scripts that
 * replace storage methods before the page loads. Several tests open the profile "full" again, so
 * what one leaves there is met by the next.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterEach, expect, test } from "vitest";
import { SHARED_ADDRESS } from "./browser";
import { openLocation } from "./location";
import { Tablet } from "./tablet";

const { open, profileOf } = await openLocation();
let tablet: Tablet;

// The next test may open the same profile, which two running browsers can't share.
afterEach(() => tablet.close());

const NO_ROOM = "This device has no free storage left.";

const openKitchen = async () => {
  await tablet.signIn("Daniel Okafor", "2222");
  await tablet.openList("Opening kitchen");
};

test("on a full device a photo says that there is no room, and can be taken once there is some", async () => {
  tablet = await open("full");
  const { page } = tablet;
  await openKitchen();
  const devTools = await page.context().newCDPSession(page);
  // Without a size the override ends and the usual quota applies again.
  const setQuota = (quotaSize?: number) =>
    devTools.send("Storage.overrideQuotaForOrigin", { origin: SHARED_ADDRESS, quotaSize });

  await setQuota(1);
  await tablet.press("Photo of the walk-in shelves Take photo button");
  await tablet.untilTold(NO_ROOM, () => tablet.press("Take Picture"));
  await setQuota();
  await tablet.press("Take Picture", "Save");
  await page.getByRole("button", { name: "Item photo result" }).waitFor();
});

/** The files of the databases have room to write in for a while, so a small quota alone does not stop them. */
const REFUSE = `FileSystemSyncAccessHandle.prototype.write = () => {
  throw new DOMException("There is no room", "QuotaExceededError");
}`;
/**
 * This reaches only the workers running now. A reload starts new ones, whose writes work again.
 */
const refuseWrites = () => Promise.all(tablet.page.workers().map((worker) => worker.evaluate(REFUSE)));

test("what a full device can't write is marked, also after a reload, and written once there is room", async () => {
  tablet = await open("full");
  await openKitchen();
  const { page } = tablet;
  // The photo of the test before may wait too.
  const item = page.getByRole("group", { name: "Lights, hoods and gas are on" });
  const lights = item.getByRole("checkbox");
  const notice = item.getByText("This answer is not saved yet.");
  await refuseWrites();
  await tablet.untilTold(NO_ROOM, () => lights.click());
  await notice.waitFor();

  await page.reload();
  await openKitchen();
  await notice.waitFor();
  // After the reload the box shows the saved state, not the waiting answer. "Try again" then
  // writes that answer, and the box turns to "true".
  expect(await lights.getAttribute("aria-checked")).toBe("false");
  await item.getByRole("button", { name: "Try again" }).click();
  await notice.waitFor({ state: "detached" });
  await tablet.untilSaved(lights);
  expect(await lights.getAttribute("aria-checked")).toBe("true");
});

const REFUSED = "Kevra can't keep its data in this browser.";

test("a browser that may not store anything says so", async () => {
  const profile = profileOf("refused");
  mkdirSync(join(profile, "Default"), { recursive: true });
  const settings = { profile: { default_content_setting_values: { cookies: 2 } } };
  // The browser reads its preferences as it starts, so they have to be in the profile before it is
  // opened.
  writeFileSync(join(profile, "Default", "Preferences"), JSON.stringify(settings));
  tablet = await open("refused", { isWhole: true });
  await tablet.page.getByText(REFUSED).waitFor();
});

/**
 * The closing semicolon is needed, as a case below joins this text to the next one.
 */
const WITHOUT_FOLDERS = `StorageManager.prototype.getDirectory = async () => {
  throw new DOMException("The operation failed", "UnknownError");
};`;
const WITHOUT_DATABASES = `IDBFactory.prototype.open = () => {
  throw new DOMException("The operation failed", "UnknownError");
};`;
/** Workers don't run the scripts of their page, so this one begins with one of its own. */
const WITHOUT_FILES_FOR_THE_ENGINE = `window.Worker = class extends Worker {
  constructor(address, options) {
    const first = "data:text/javascript,delete FileSystemFileHandle.prototype.createSyncAccessHandle";
    const both = [first, address].map((script) => "import " + JSON.stringify(script)).join(";");
    super(URL.createObjectURL(new Blob([both], { type: "text/javascript" })), options);
  }
};`;

test("a browser that can't keep files says so before the set-up, and a full one is not blamed", async () => {
  // The last case expects the offer to connect, so this profile must not be that of a connected
  // tablet.
  mkdirSync(profileOf("new"));
  tablet = await open("new");
  const { page } = tablet;
  for (const [change, text] of [
    ["delete FileSystemFileHandle.prototype.createWritable", REFUSED],
    [WITHOUT_FILES_FOR_THE_ENGINE, REFUSED],
    // As in a private window.
    [WITHOUT_FOLDERS, REFUSED],
    // As on a full disk.
    [WITHOUT_FOLDERS + WITHOUT_DATABASES, "Something went wrong."],
    ["", "Connect to a location"],
  ] as const) {
    // An added script runs only at later loads, hence the reload. It is disposed of after each
    // case, or the changes would add up and the last case, which changes nothing, would still
    // fail.
    const script = await page.addInitScript(change);
    await page.reload();
    await page.getByText(text).waitFor();
    await script.dispose();
  }
});

test("a browser that has lost its way to the files of a connected tablet is not blamed", async () => {
  tablet = await open("full");
  // The same failure blames the browser on a new device. Here something has been entered already,
  // so the message has to say that it is not lost.
  await tablet.page.addInitScript(WITHOUT_FOLDERS);
  await tablet.page.reload();
  await tablet.page.getByText("What was entered on this device is still there.").waitFor();
});

/** As Chromium does now and then. The page can undo it. */
const WITHOUT_DATABASES_FOR_A_WHILE = `indexedDB.open = () => {
  const request = { error: new DOMException("Internal error opening backing store", "UnknownError") };
  setTimeout(() => request.onerror());
  return request;
};`;
/**
 * A deletion waits while a page still holds the database open, and only success resolves the
 * promise.
 */
const LOSE_KEYS = `Promise.all(["kevra-secure-store-key", "kevra-protected-files-key"].map((name) =>
  new Promise((resolve) => (indexedDB.deleteDatabase(name).onsuccess = resolve))
))`;

test("a tablet has lost its access when its keys are gone, not while its databases don't open", async () => {
  tablet = await open("full");
  const { page } = tablet;
  const script = await page.addInitScript(WITHOUT_DATABASES_FOR_A_WHILE);
  await page.reload();
  await page.getByText("Kevra could not start").waitFor();
  // The replacement is a property of `indexedDB` itself and hides the method of the prototype.
  // Deleting it brings the real `open` back without a reload.
  await page.evaluate("delete indexedDB.open");
  await tablet.press("Try again");
  await page.getByRole("button", { name: "Log in" }).waitFor();

  await script.dispose();
  // A page without the application, which could still write with the keys that it has.
  await page.goto(`${SHARED_ADDRESS}/icon.svg`);
  // The icon has the same origin as the application, so these are the tablet's own databases.
  await page.evaluate(LOSE_KEYS);
  await page.goto(SHARED_ADDRESS);
  await page.getByText("This device has lost its access.").waitFor();
});
