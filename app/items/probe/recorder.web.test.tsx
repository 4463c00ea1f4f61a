/*
 * Runs the probe recorder inside an opened checklist: readings go in as actions, and results are
 * read from the store, the written changes or the screen. The tests set up through measure, which
 * loads the modules, stores a probe and selects the first item. Recording is asynchronous, so they
 * poll for an outcome before they go on. Sign-outs, cancelled questions and a stale view are
 * played at the moments when a value could be lost or land on the wrong item.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { probeManagerModules } from "../../bluetooth/modules";
import { getDeviceConfigForName } from "../../bluetooth/probes/models";
import type { ProbeItem } from "../../bluetooth/probes/Probe";
import {
  cancelAudit,
  completeAudit,
  recordProbeTemperature,
  removeCurrentProbe,
  setNextItem,
  storeCurrentProbe,
  updateCurrentItem,
} from "../../bluetooth/state/probeActions";
import { selectIsProbeAuditing, selectLastRecordedTemp } from "../../bluetooth/state/probeSelectors";
import { nowInSeconds } from "../../core/time";
import { clock } from "../../platform/clock";
import { openChecklist, testItem } from "../../testing/checklist";
import { stopClock } from "../../testing/clock";
import { ben } from "../../testing/people";
import { selectItemUuid, updateItemUuid } from "../state/lists";
import { probeRecorderModule } from "./recorder";

const MODULES = [...probeManagerModules, probeRecorderModule];

/**
 * The template comes after the spread, so one passed in `more` would be replaced. `more` is for
 * fields beside it, such as person or conditionalItems.
 */
const measured = (id: string, unit = "FAHRENHEIT", more = {}) =>
  testItem(id, "MEASUREMENT", id, { ...more, itemTemplate: { unit, requireProbe: "REQUIRED" } });

/** A checklist whose first item is measured. */
function measure(...items: readonly ReturnType<typeof measured>[]) {
  const { store, changes, writes, signOut, signIn } = openChecklist(items);
  const unload = store.addModules(MODULES);
  const device = getDeviceConfigForName("CA-Probe");
  store.dispatch(storeCurrentProbe({ deviceUuid: "probe", device }));
  // Selection and current item must be set together, since the recorder ignores a reading when
  // their ids differ. Past the last index the next item is undefined, which makes the recorder
  // treat the shown item as the last one.
  const show = (index: number) => {
    store.dispatch(updateItemUuid(items[index]?.id ?? null));
    store.dispatch(updateCurrentItem(items[index] as unknown as ProbeItem));
    store.dispatch(setNextItem(items[index + 1] as unknown as ProbeItem));
  };
  show(0);
  // By default a reading counts as taken by hand. That matters after a refusal, when only
  // automatic temperature readings are held back.
  const record = (temperature: string | number, isAutoRecord = false) =>
    store.dispatch(recordProbeTemperature({ temperature, isAutoRecord }));
  return { store, changes, writes, signOut, signIn, show, record, unload };
}

// The items are in Fahrenheit, so 75 °C is stored as 75 × 9 / 5 + 32 = 167. The second reading
// arrives while the first is being saved and is dropped. No serial number is known here, so the
// device id "probe" stands in for it.
test("a reading is written in the unit of its item, once, and the next item comes", async () => {
  const soup = measured("soup");
  const { store, changes, record } = measure(soup, measured("rice"));
  record("75.0°CS");
  record("75.0°CS", true);
  await expect.poll(() => selectItemUuid(store.state)).toBe("rice");
  // The list has gone on, but the view still shows the last item.
  store.dispatch(updateCurrentItem(soup as unknown as ProbeItem));
  // This text differs from the first one by its ending, so the next assertion would notice if the
  // reading had got past the check of the ids.
  record("75.0°C");
  expect(selectLastRecordedTemp(store.state)).toBe("75.0°CS");
  expect(changes()).toEqual([
    expect.objectContaining({
      itemResultId: "soup",
      resultDouble: 167,
      peripheral: { type: "TEMPERATURE_PROBE", serial: "probe", name: "CA-Probe" },
    }),
  ]);
});

// The fryer wants a number and gets text; the soup wants text and gets 12.5, then a text that
// converts to no finite number. These leave the recorder before any save, so the last reading is
// still accepted and is the only change.
test("an item takes only what it asks for", async () => {
  const { changes, show, record } = measure(measured("fryer", "TPM"), measured("soup"), measured("rice"));
  record("75.0°C");
  show(1);
  record(12.5);
  record("NaN°C");
  record("75.0°C");
  await expect.poll(changes).toMatchObject([{ itemResultId: "soup", resultDouble: 167 }]);
});

test("whoever measures over the answer of another person says why, and is not asked with every reading", async () => {
  const { store, changes, record } = measure(
    measured("soup", "CELSIUS", { person: { id: "somebody else" } }),
    measured("rice"),
  );
  record("75.0°C", true);
  await expect.poll(() => selectIsProbeAuditing(store.state)).toBe(true);
  store.dispatch(cancelAudit());
  // The cancelled question left "soup" remembered as refused, so this automatic reading ends
  // before the audit starts. The one by hand below is exempt and asks again.
  record("75.0°C", true);
  expect([selectIsProbeAuditing(store.state), changes()]).toEqual([false, []]);
  record("75.0°C");
  // The probe has switched itself off while the reason was typed.
  store.dispatch(removeCurrentProbe());
  // Device and value were read before the question opened, so the saved change still names the
  // probe that has been removed.
  store.dispatch(completeAudit("It was cold"));
  await expect
    .poll(changes)
    .toMatchObject([{ resultDouble: 75, auditComment: "It was cold", peripheral: { serial: "probe" } }]);
});

// Signing out ends the wait for a reason without a refusal. The value is put aside under its item
// and person, hence the notice on screen and no written change.
test("a value that needs a reason stays with its item when a sign-out comes first", async () => {
  const { changes, record, signOut } = measure(
    measured("stew", "CELSIUS", { person: { id: "somebody else" } }),
  );
  record("75.0°C");
  await expect.element(page.getByRole("textbox", { name: "Reason" })).toBeVisible();
  signOut();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  await expect.element(page.getByText("75")).toBeVisible();
  expect(changes()).toEqual([]);
});

test("oil that was measured anew asks again, though the last question was closed", async () => {
  const { store, changes, record } = measure(measured("fryer", "TPM", { person: { id: "somebody else" } }));
  // Both rounds are automatic, but a number is never taken for the next in a stream of
  // temperatures, so the earlier cancel doesn't silence the second question.
  for (const answer of [cancelAudit(), completeAudit("It was changed")]) {
    record(12.5, true);
    await expect.poll(() => selectIsProbeAuditing(store.state)).toBe(true);
    store.dispatch(answer);
  }
  await expect.poll(changes).toMatchObject([{ resultDouble: 12.5, auditComment: "It was changed" }]);
});

// The reading must be by hand, as an automatic one would leave the item alone without opening the
// dialog. The answer itself is never written: the only write is the new attempt.
test("a reading on which an answered item depends can begin the list anew", async () => {
  const rice = { id: "rice", isDisplayed: true, completionTimestamp: 1, itemTemplate: { type: "CHECKMARK" } };
  const { record, writes } = measure(measured("soup", "CELSIUS", { conditionalItems: [rice] }));
  await expect.element(page.getByText("soup")).toBeVisible();
  record("75.0°C");
  await page.getByRole("button", { name: "START OVER" }).click();
  await expect.poll(() => writes.map(({ name }) => name)).toEqual(["retryListInstance"]);
});

test("a reason that was begun is asked of nobody else, and saves the value once its person is back", async () => {
  const { changes, record, signOut, signIn, show, unload } = measure(
    measured("ham", "CELSIUS", { person: { id: "somebody else" } }),
  );
  const reason = page.getByRole("textbox", { name: "Reason" });
  record("75.0°C");
  await reason.fill("It was co");
  signOut();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  signIn(ben);
  // Selects the ham again for Ben. The absent field shows that the question left open by the first
  // person isn't put to him.
  show(0);
  await expect.element(page.getByRole("button", { name: "Record temperature" })).toBeVisible();
  await expect.element(reason).not.toBeInTheDocument();
  // Ben's own reading opens a question of its own, and its empty field proves that the other
  // person's text didn't leak into it.
  record("70.0°C");
  await expect.element(reason).toHaveValue("");
  await userEvent.keyboard("{Escape}");
  await expect.element(reason).not.toBeInTheDocument();

  // Without the view of the probe its modules are gone.
  signOut();
  await expect.element(page.getByRole("button", { name: "Record temperature" })).not.toBeInTheDocument();
  unload();
  // Moves the time one hour on (3,600,000 ms), so that the time of measuring and the time of
  // saving can be told apart.
  stopClock(clock.now() + 3_600_000);
  signIn();
  // The recorder is unloaded by now, so the question, its text and the later save rest on what was
  // put aside, not on a running saga.
  await expect.element(reason).toHaveValue("It was co");
  await page.getByRole("button", { name: "Save" }).click();
  await expect.poll(changes).toMatchObject([{ resultDouble: 75, auditComment: "It was co" }]);
  // The completion time was fixed when 75 was measured. Were it taken at the save, it would not
  // lie before the present.
  expect(changes()[0]?.itemCompletionTimestamp).toBeLessThan(nowInSeconds());
});
