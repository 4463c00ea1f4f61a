/*
 * Runs the printing tasks against printers that the test itself starts, and checks what comes out
 * of them, what the queue says and what people are told. `print` puts a job into the queue, the
 * driven clock lets the tasks work on it, and `printed` turns the pictures that came out back into
 * label names. The printers and the location are shared by the tests, so their state is set anew
 * before each one. Most tests make a printer silent, cut its line or take its labels away, and
 * then look at what a second try sends.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { now, ONE_DAY_IN_SECONDS as DAY } from "../../core/time";
import { addToast } from "../../core/toaster/toasts";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { removePrinter, selectPrinterDeviceBySerial } from "../../peripherals/state/printers";
import { WarningType } from "../../rendering/document/issues";
import { labelToImage } from "../../rendering/labelToImage";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { updateSyncItem } from "../../state/syncInfo";
import { labelNamed, labelWithDate } from "../../testing/labels";
import { LOCATION_ID, query } from "../../testing/location.node";
import { ana, idOf } from "../../testing/people";
import { leaveCallsOpen, startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { rememberChoice } from "../printers/usualPrinter";
import { clearAllJobs, removeJob, retryAllJobs, retryJob, sendJobError } from "../state/printerQueue";
import { selectPrintersWithPrintJobsInQueue } from "../state/printJobs";
import { PrinterStatusStore } from "../status/printerStatusStore";
import { printingTasks } from "../tasks/rootTask";
import { addToPrintQueue } from "./addToPrintQueue";
import { checkInkvelIssues } from "./drawLabels";
import type { PrintObject } from "./PrintObject";

const kitchen = await startPrinter();
const counter = await startPrinter({ serial: "D8J193512346", address: "192.168.20.42" });
const location = printingLocation();
const { time } = location;

const NAMES = ["soup", "pie", "salad"];
/**
 * From the picture of a label, as base64, to the label's name. Filled before each test, at 203
 * dpi; a label drawn at another resolution has another picture and needs an entry of its own.
 */
const pictures = new Map<string, string>();

/** The names of the labels that came out since the last call, in their order. */
const printed = ({ labels } = kitchen) =>
  labels
    .splice(0)
    .map(
      (label) =>
        label.pictures.map((png) => pictures.get(png.toString("base64"))).join() || label.texts.join(),
    );

/**
 * Looks the device up at each call, since its status, address and print times change in the store
 * while a test runs. A test that needs a printer after its removal has to keep the device from
 * before.
 */
const deviceOf = ({ model } = kitchen): PrinterDevice =>
  selectPrinterDeviceBySerial(model.serial)(location.store.state) ?? expect.fail("Nobody knows the printer");

/**
 * The printer from `changes` goes into the jobs as well as into the print itself, so one argument
 * moves the whole job. `changes` may also bring its own `labels` and `jobs`, in which case `names`
 * has no effect.
 */
const print = (id: string, names: readonly string[], changes: Partial<PrintObject> = {}) => {
  const { printer = deviceOf() } = changes;
  const labels = names.map(labelNamed);
  location.store.dispatch(
    addToPrintQueue({
      id,
      numberToPrint: 1,
      jobs: labels.map((label) => ({ label, printer })),
      labels,
      location: { location: { id: LOCATION_ID }, employeeId: ana.id },
      sourceDeviceId: idOf("dev"),
      log: () => undefined,
      ...changes,
      printer,
    }),
  );
};
/**
 * Gives undefined once the job has left the queue, which happens some time after it was printed.
 */
const job = (id: string) => location.store.state.printerQueue.queue[id];

beforeEach(async () => {
  for (const name of NAMES) {
    const { png = "" } = await labelToImage({ label: labelNamed(name), dpi: 203 });
    // The picture is a data URL. Only what follows the comma is base64, and only that can be
    // compared with the bytes that a printer put out.
    pictures.set(png.split(",")[1] ?? "", name);
  }
  // Takes back what the last test did to the printers. `printed` is called for its side effect
  // here: it empties the list of labels that came out, so that the next test doesn't count them.
  for (const printer of [kitchen, counter]) {
    printer.set({ isSilent: false, isPaused: false, isLidOpen: false, labelsLeft: Infinity });
    printer.cutAfter(Infinity);
    printer.restart();
    printed(printer);
  }
  await location.fill(
    "Printer",
    [kitchen, counter].map(({ model: { serial, address } }) =>
      sharedPrinter({
        id: idOf(serial),
        serial,
        ipAddress: address,
        name: `Printer ${serial}`,
        createTime: 1,
      }),
    ),
  );
  // Tests count these rows, so none may be left from the one before.
  await location.fill("DateCodeLabel", []);
  location.startDeviceManager();
  const leave = location.store.addModules([{ id: "printing-module", tasks: printingTasks }]);
  await time.advance(5000);
  // Vitest calls a function that `beforeEach` returns once the test is over, which ends the
  // printing tasks before the next test starts them again.
  return leave;
});

describe("a job", () => {
  it("comes out copy by copy or set by set, and is recorded", async () => {
    print("one by one", ["soup", "pie"], { numberToPrint: 2, profiler: { start: time.now() } });
    print("in sets", ["soup", "pie"], { numberToPrint: 2, isCollated: true });
    await time.advance(5000);
    // Two copies of two labels make four for each job. The first job finishes the copies of a
    // label before the next label, the second one repeats the whole set.
    expect(printed()).toEqual(["soup", "soup", "pie", "pie", "soup", "pie", "soup", "pie"]);
    expect([job("one by one")?.status, job("in sets")?.status]).toEqual([
      "PRINT_JOB_PRINTED",
      "PRINT_JOB_PRINTED",
    ]);
    expect(job("one by one")?.payload.profiler?.end).toBeGreaterThan(0);
    const rows = await query(
      "SELECT count, dateCodeId, startPersonId, printerId, locationId FROM DateCodeLabel",
    );
    // A row stands for a label within a job, not for a copy: two jobs with two labels give four
    // rows, each with a `count` of 2.
    expect(rows).toHaveLength(4);
    expect(rows).toContainEqual({
      count: 2,
      dateCodeId: idOf("soup"),
      startPersonId: idOf("ana"),
      printerId: deviceOf().databaseId,
      locationId: LOCATION_ID,
    });
    expect(deviceOf().lastSuccessfulPrint).toBeGreaterThan(0);
    expect(location.store.state.printerQueue.recentPrintTimes).toMatchObject([{ labelName: "soup, pie" }]);
    await time.advance(30_000);
    expect(location.store.state.printerQueue.queue).toEqual({});
  });

  // An error that arrives for a printed job must not put it back among those that `retryAllJobs`
  // sends. The message is still kept for people to see.
  it("that has come out is not printed again when something else fails with it", async () => {
    print("done", ["soup"]);
    await time.advance(5000);
    location.store.dispatch(sendJobError("done", "Too late", "GENERAL_ERROR"));
    location.store.dispatch(retryAllJobs());
    await time.advance(5000);
    expect(printed()).toEqual(["soup"]);
    expect(location.store.state.printerQueue.error.message).toBe("Too late");
  });

  it("keeps how the texts of its labels were laid out, of which the server hears nothing", async () => {
    await location.fill("DateCode", [{ id: idOf("soup"), templateVars: '{"fields":{}}' }]);
    // Rows of `DirtyEvent` mark changes that are to be sent. The layout is written into the
    // label's own row, so the marks are compared before and after to show that this write adds
    // none.
    const marks = () => query("SELECT * FROM DirtyEvent WHERE tableName = 'DateCode'");
    const before = await marks();
    print("kept", ["soup"]);
    await time.advance(5000);
    expect(printed()).toEqual(["soup"]);
    const [row] = await query("SELECT templateVars ->> '$.cache.dpi' AS dpi FROM DateCode");
    expect(row).toEqual({ dpi: 203 });
    expect(await marks()).toEqual(before);
  });

  // Records what the printer hears when another device prints a pie, then plays it back in two
  // halves with a soup from this device in between. If the soup replaced the picture that the
  // first half had brought, the last label would come out as soup.
  it("keeps its picture when another device prints at the same time", async () => {
    const converse = kitchen.converse.bind(kitchen);
    let said = "";
    // Wraps each conversation so that the bytes are written down and still reach the printer. The
    // original method was bound beforehand, or the wrapper would call itself.
    const listening = vi.spyOn(kitchen, "converse").mockImplementation((line) => {
      const conversation = converse(line);
      const receive = (bytes: Uint8Array) => {
        said += Buffer.from(bytes).toString();
        conversation.receive(bytes);
      };
      return { ...conversation, receive };
    });
    await time.advance(10_000);
    location.store.dispatch(deviceAuthResponse({ deviceId: idOf("other"), locationId: LOCATION_ID }));
    print("from there", ["pie"]);
    await time.advance(5000);
    listening.mockRestore();
    location.store.dispatch(deviceAuthResponse({ deviceId: idOf("dev"), locationId: LOCATION_ID }));
    const commands = /\^XA[^]*\^XZ/.exec(said)?.[0] ?? expect.fail("No label was sent");
    // The cut lies at the first field of the label, so the second half still has to draw and
    // finish it.
    const middle = commands.indexOf("^FO");

    const other = converse({ answer: () => undefined, end: () => undefined });
    other.receive(Buffer.from(commands.slice(0, middle)));
    print("from here", ["soup"]);
    await time.advance(5000);
    other.receive(Buffer.from(commands.slice(middle)));
    expect([printed(), kitchen.mistakes]).toEqual([["pie", "soup", "pie"], []]);
  });

  // With a `message`, the job sends that text and no picture of the soup. The label has no picture
  // to look up, so `printed` falls back to its texts.
  it("that is ready text goes out as it is", async () => {
    print("text", ["soup"], { message: "^XA^FO10,10^FDAs it is^FS^XZ" });
    await time.advance(5000);
    expect(printed()).toEqual(["As it is"]);
  });

  it("finds its labels by their gaps, also where there is a cutter", async () => {
    location.store.dispatch(updateDevice(deviceOf().id, { configuration: { cutterInstalled: true } }));
    print("cut", ["soup"]);
    await time.advance(5000);
    expect([printed(), kitchen.mistakes]).toEqual([["soup"], []]);
  });
});

it("a printer is known to be out of labels as soon as the last one has come out", async () => {
  kitchen.set({ labelsLeft: 1 });
  print("last", ["soup"]);
  await time.advance(2000);
  expect([printed(), deviceOf().printerStatus]).toEqual([["soup"], "PAPER_OUT"]);
});

describe("labels that wait in the printer", () => {
  const told = () => location.heard(addToast).map(({ toast }) => toast?.content);
  const outOfLabels = expect.stringMatching(/^Out of labels/);
  const waiting = () =>
    Object.values(location.store.state.printerQueue.queue).map((entry) => [entry.id, entry.waiting]);

  // Four labels are left for twelve. The first job takes two for its pies, the second gets two of
  // its ten out, so three soups and five salads wait in the printer.
  beforeEach(async () => {
    kitchen.set({ labelsLeft: 4 });
    print("all out", ["pie"], { numberToPrint: 2 });
    print("some out", ["soup", "salad"], { numberToPrint: 5 });
    await time.advance(10_000);
    expect(waiting()).toEqual([
      ["all out", 0],
      ["some out", 8],
    ]);
    // A job with nothing left in the printer leaves the queue, one that still waits stays. Nobody
    // has been told about the pies yet: they are named later, in one message with the others if
    // these come out.
    await time.advance(50_000);
    expect(waiting()).toEqual([["some out", 8]]);
    expect(told()).toEqual([outOfLabels]);
  });

  it("are called printed when they have come out", async () => {
    kitchen.set({ labelsLeft: Infinity });
    await time.advance(60_000);
    expect(told()).toEqual([outOfLabels, "Printed: pie, soup, salad"]);
    expect(waiting()).toEqual([]);
  });

  // The restart comes at different moments, since the outcome must not depend on how far the app
  // is between two looks at the printer.
  it.each([0, 1000, 2000, 3000])(
    "may be missing after a restart %i ms later, as people hear",
    async (moment) => {
      await time.advance(moment);
      kitchen.restartSlowly();
      await time.advance(120_000);
      const missing = expect.stringContaining("These labels may be missing: soup (3), salad (5).");
      expect(told()).toEqual([
        outOfLabels,
        expect.stringMatching(/^Printer not found/),
        missing,
        "Printed: pie",
      ]);
      // The text stays with the job too, so it can still be read when the toast is gone.
      expect(job("some out")?.message).toEqual(missing);
      location.store.dispatch(retryAllJobs());
      await time.advance(5000);
      // These are the four labels from before the restart. What may be missing is not sent again
      // by trying all jobs.
      expect(printed()).toEqual(["pie", "pie", "soup", "soup"]);
    },
  );

  it("may also be missing when the printer holds others by then", async () => {
    kitchen.set({ isSilent: true });
    await time.advance(120_000);
    kitchen.set({ isSilent: false });
    await time.advance(1000);
    print("again", ["soup"]);
    await time.advance(5000);
    expect(job("some out")?.message).toContain("soup (3), salad (5)");
    // The roll is still empty, so the new soup is the one that waits. The eight from before are no
    // longer counted, as the printer's queue can't be taken for theirs any more.
    expect(waiting()).toEqual([
      ["some out", 0],
      ["again", 1],
    ]);
  });

  it("are no longer waited for when somebody removes the printer", async () => {
    location.store.dispatch(removePrinter(deviceOf().id));
    await time.advance(60_000);
    // The soups and salads are neither called printed nor called missing, since nobody can ask the
    // printer now.
    expect([waiting(), told()]).toEqual([[], [outOfLabels, "Printed: pie"]]);
  });

  // The printer gives no value for `device.uptime` here, so a restart can't be seen from it.
  // Labels must not be called missing for that reason alone, even while new jobs keep coming.
  it("are called printed where an old printer can't tell when it was switched on", async () => {
    const { settings } = kitchen;
    const get = settings.get.bind(settings);
    const old = (name: string) => (name === "device.uptime" ? undefined : get(name));
    const reading = vi.spyOn(settings, "get").mockImplementation(old);
    for (let at = 0; at < 6; at += 1) {
      print(`in a row ${at}`, ["pie"]);
      await time.advance(900);
    }
    kitchen.set({ labelsLeft: Infinity });
    await time.advance(10_000);
    reading.mockRestore();
    // Seven jobs had pies, but the message names each label once.
    expect(told().slice(1)).toEqual(["Printed: pie, soup, salad"]);
  });

  // Talks to the printer directly, past the app's queue, as another device would. `^PQ3` asks for
  // three copies, so each call adds three labels that no job here knows of.
  const printThere = () => {
    const there = kitchen.converse({ answer: () => undefined, end: () => undefined });
    there.receive(Buffer.from("^XA^PQ3^FO10,10^FDFrom there^FS^XZ"));
  };

  it("are called printed as soon as only those of another device are left", async () => {
    printThere();
    await time.advance(10_000);
    // Eleven labels wait, eight from here and then three from there. With room for eight, the
    // printer still holds three afterwards, so the app can't wait for an empty printer before it
    // calls its own labels printed.
    kitchen.set({ labelsLeft: 8 });
    await time.advance(10_000);
    expect([kitchen.waiting, told().at(-1)]).toEqual([3, "Printed: pie, soup, salad"]);
  });

  // Without a connection the app sees neither the restart nor the six labels that come after it.
  // From the count alone, six where eight were waiting would look as if two had come out and the
  // rest were still to come.
  it("may be missing when those of another device took their place while nobody here could know", async () => {
    location.store.dispatch(updateSyncItem("connectivityStatus", "none"));
    await time.advance(60_000);
    kitchen.restart();
    printThere();
    printThere();
    location.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
    await time.advance(60_000);
    expect(job("some out")?.message).toContain("soup (3), salad (5)");
    kitchen.set({ labelsLeft: Infinity });
    await time.advance(60_000);
    // The labels that come out now are those of the other device, so they must not make the soups
    // and salads count as printed.
    expect(told().at(-1)).toBe("Printed: pie");
  });

  it("are still there when the printer was out of reach, and it is not called healthy meanwhile", async () => {
    location.store.dispatch(updateSyncItem("connectivityStatus", "none"));
    await time.advance(60_000);
    // Out of reach, the count stays at what was last known. An unanswered question must not be
    // read as an empty printer.
    expect(waiting()).toEqual([["some out", 8]]);
    location.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
    // Seven of the eight waiting labels find room, which leaves one.
    kitchen.set({ labelsLeft: 7 });
    await time.advance(60_000);
    expect(waiting()).toEqual([["some out", 1]]);
    kitchen.set({ labelsLeft: Infinity });
    await time.advance(60_000);
    expect([told().at(-1), waiting()]).toEqual(["Printed: pie, soup, salad", []]);
  });
});

it("printers that have each other's addresses since they were without power are told apart", async () => {
  // Takes the real address of the other printer from its model, not from the store, so the second
  // call isn't misled by the first. Afterwards each device points at the wrong printer.
  const move = (printer: typeof kitchen, to: typeof kitchen) =>
    location.store.dispatch(updateDevice(deviceOf(printer).id, { ipAddress: to.model.address }));
  move(kitchen, counter);
  move(counter, kitchen);
  await time.advance(10_000);
  print("here", ["soup"]);
  print("there", ["pie"], { printer: deviceOf(counter) });
  await time.advance(10_000);
  expect([printed(), printed(counter)]).toEqual([["soup"], ["pie"]]);
  // The right addresses must also be in the database, not only in the store.
  for (const { model } of [kitchen, counter])
    expect(await query("SELECT ipAddress FROM Printer WHERE serial = ?", model.serial)).toEqual([
      { ipAddress: model.address },
    ]);
});

// The callback is async because it starts a third printer further down, which has to run before
// the tests that use it are set up.
describe("a printer that fails", async () => {
  it("holds up no other one, and the job says so until somebody tries again", async () => {
    kitchen.set({ isSilent: true });
    print("lost", ["soup"]);
    print("behind it", ["pie"]);
    print("elsewhere", ["salad"], { printer: deviceOf(counter) });
    // Too short for the silent printer to be given up, so this shows that the other one prints
    // meanwhile.
    await time.advance(3000);
    expect(printed(counter)).toEqual(["salad"]);
    await time.advance(60_000);
    expect(job("lost")).toMatchObject({
      status: "PRINT_JOB_ERROR",
      errorType: "GENERAL_ERROR",
      message: `Printer not found. Check to make sure it’s turned on and connected in printer settings. (Printer ${kitchen.model.serial})`,
    });
    // Both jobs have failed by now, and the queue's error belongs to the later one.
    expect(location.store.state.printerQueue).toMatchObject({
      error: { jobId: "behind it", printerId: deviceOf().id },
      isErrorModalVisible: true,
    });
    expect(selectPrintersWithPrintJobsInQueue(location.store.state)).toEqual([]);
    // The failure is recorded in the row as well as in the store, with the same time. The soup
    // never came out, so there is no record of a printed label.
    const [row] = await query("SELECT lastFailedPrint FROM Printer WHERE serial = ?", kitchen.model.serial);
    expect([
      row?.lastFailedPrint,
      await query("SELECT 1 FROM DateCodeLabel WHERE dateCodeId = ?", idOf("soup")),
    ]).toEqual([deviceOf().lastFailedPrint, []]);
    kitchen.set({ isSilent: false });
    // The job is asked for twice, once by its id and once with all others, and must still come out
    // once.
    location.store.dispatch(retryJob("lost"));
    location.store.dispatch(retryAllJobs());
    await time.advance(5000);
    expect(printed()).toEqual(["soup", "pie"]);
  });

  it("and is removed leaves what it has not had yet to the one that has the label's size by then", async () => {
    const { png = "" } = await labelToImage({ label: labelNamed("soup"), dpi: 300 });
    pictures.set(png.split(",")[1] ?? "", "soup at 300 dpi");
    // The other printer has another resolution. A label that moves there has to be drawn again at
    // 300 dpi, or its picture would not be found under the name given above.
    location.store.dispatch(updateDevice(deviceOf(counter).id, { dpi: 300 }));
    print("broken off", ["pie", "soup"]);
    // The line breaks after the pie was taken and before the soup was, so only the soup is left
    // for another printer.
    kitchen.cutAfter(1300);
    await time.advance(30_000);
    // Kept from before the removal, when the store still knows the printer with its label size.
    const removed = deviceOf();
    const remove = (printer: PrinterDevice) => {
      location.store.dispatch(removePrinter(printer.id));
      // The next search finds it again.
      location.store.dispatch(updateDevice(printer.id, { interfaces: printer.interfaces }));
    };
    remove(removed);
    location.store.dispatch(retryAllJobs());
    await time.advance(10_000);
    expect([printed(), printed(counter)]).toEqual([["pie"], ["soup at 300 dpi"]]);

    // Now no printer is known to have labels of this size, and the job fails instead of going to
    // one that was merely found again.
    remove(deviceOf(counter));
    print("nowhere", ["salad"], { printer: removed });
    await time.advance(10_000);
    expect([printed(), printed(counter), job("nowhere")?.message]).toEqual([
      [],
      [],
      expect.stringMatching(/^Printer not found/),
    ]);
  });

  it("and gets other labels prints none of the old size on them", async () => {
    const setSize = (printer: typeof kitchen, labelSize: string) =>
      location.store.dispatch(updateDevice(deviceOf(printer).id, { labelSize }));
    kitchen.set({ isSilent: true });
    print("lost", ["soup"]);
    await time.advance(10_000);
    kitchen.set({ isSilent: false });
    setSize(kitchen, "3x2");
    setSize(counter, "3x2");
    location.store.dispatch(retryAllJobs());
    await time.advance(10_000);
    // The printer itself is there, but has other labels, and so has the second one. The message
    // names the size that is wanted rather than saying that the printer is gone.
    expect(job("lost")?.message).toBe("No printers have been configured for 2x1 labels.");
    setSize(counter, "2x1");
    location.store.dispatch(retryAllJobs());
    await time.advance(10_000);
    expect([printed(), printed(counter)]).toEqual([[], ["soup"]]);
  });

  it("leaves its labels to the one that people have chosen since, but not to others", async () => {
    kitchen.set({ isSilent: true });
    print("lost", ["soup"]);
    await time.advance(10_000);
    expect(deviceOf().printerStatus).toBe("CONNECTION_ERROR");
    // In the first round the silent printer itself is the chosen one, so the other gets nothing
    // although it is on and has the size. In the second round people have chosen that other one,
    // and the same retry goes there.
    for (const { model } of [kitchen, counter]) {
      location.store.dispatch(
        rememberChoice("2x1", model.serial, selectDevicePreferences(location.store.state)),
      );
      location.store.dispatch(retryAllJobs());
      await time.advance(10_000);
      expect(printed(counter)).toEqual(model === counter.model ? ["soup"] : []);
    }
  });

  const pass = await startPrinter({ serial: "D8J193512347", address: "192.168.20.43" });
  // Each case names the printers that answer at the second try and the one that has to get the
  // label. Its own comes first, then the one chosen for the size, then the default: in the last
  // case both others answer, and the chosen one wins.
  it.each([
    ["its own printer, which answers again", [kitchen], kitchen],
    ["the default one, where the chosen one is off, too", [counter], counter],
    ["the chosen one", [counter, pass], pass],
  ])("leaves a label that is tried again to %s", async (_, present, expected) => {
    const { address: ipAddress, serial } = pass.model;
    // Built from the kitchen's device so that it has the same label size, without which it would
    // not be considered for this label.
    const other = { ...deviceOf(), id: serial, typeIds: { ZEBRA: serial }, serial, ipAddress };
    location.store.dispatch(updateDevice(other.id, { ...other, printerStatus: "CONNECTION_ERROR" }));
    location.store.dispatch(updateDevice(deviceOf(counter).id, { isDefault: true }));
    location.store.dispatch(
      rememberChoice("2x1", pass.model.serial, selectDevicePreferences(location.store.state)),
    );
    for (const printer of [kitchen, counter, pass]) printer.set({ isSilent: true });
    print("lost", ["soup"]);
    await time.advance(90_000);
    for (const printer of present) printer.set({ isSilent: false });
    // The network may have been away, too, so that nobody knows any more who is off.
    location.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
    location.store.dispatch(retryJob("lost"));
    await time.advance(20_000);
    // Looks at all three, so a label that came out twice would be noticed as well.
    for (const printer of [kitchen, counter, pass])
      expect(printed(printer)).toEqual(printer === expected ? ["soup"] : []);
  });

  it("is waited for once at each try, however many labels there are", async () => {
    // Calls to this address are left open instead of refused, so asking whether the printer is
    // there takes as long as the app is willing to wait.
    leaveCallsOpen((address) => address === kitchen.model.address);
    location.store.dispatch(updateDevice(deviceOf(counter).id, { isDefault: true }));
    for (const printer of [kitchen, counter]) printer.set({ isSilent: true });
    for (const name of NAMES) print(name, [name]);
    await time.advance(120_000);
    location.store.dispatch(retryJob("soup"));
    await time.advance(40_000);
    expect(NAMES.map((name) => job(name)?.status)).toEqual(NAMES.map(() => "PRINT_JOB_ERROR"));
    counter.set({ isSilent: false });
    location.store.dispatch(retryAllJobs());
    // Enough for one wait, not for one per label. The first label asks the silent printer, and its
    // answer holds for a minute, so the other two go straight to the one that is on.
    await time.advance(12_000);
    expect(printed(counter)).toEqual(NAMES);
  });

  it("gets nothing of a label that is taken out of the queue while it is asked whether it is there", async () => {
    kitchen.set({ isSilent: true });
    print("lost", ["soup"]);
    await time.advance(20_000);
    location.store.dispatch(retryJob("lost"));
    // By now the printer is being asked, but hasn't answered. The job has to be looked up again
    // after the answer, or the removed label would still be sent.
    await time.advance(500);
    location.store.dispatch(removeJob("lost"));
    kitchen.set({ isSilent: false });
    await time.advance(20_000);
    expect(printed()).toEqual([]);
  });

  it("may have printed what it has not confirmed, which people hear", async () => {
    print("before", ["pie"]);
    await time.advance(1000);
    // The printer says nothing, though its line is still open.
    kitchen.set({ isSilent: true });
    print("unsure", ["soup"]);
    await time.advance(120_000);
    expect(job("unsure")).toMatchObject({
      status: "PRINT_JOB_ERROR",
      errorType: "NOT_CONFIRMED",
      message: expect.stringContaining("It may have come out all the same"),
    });
    kitchen.set({ isSilent: false });
    // The printer is back, yet nothing is sent without somebody asking for it, since the label
    // might come out a second time.
    await time.advance(120_000);
    expect(printed()).toEqual(["pie"]);
  });

  it("prints the next day what it was asked for today, with the dates of today", async () => {
    const label = labelWithDate("soup", 2 * DAY);
    // The picture as it looks today, drawn before the clock moves. The label's date depends on the
    // time of drawing, so a picture made at the retry would differ.
    const today = await labelToImage({ label, dpi: 203, time: now() });
    kitchen.set({ isSilent: true });
    print("late", [], { labels: [label], jobs: [{ label, printer: deviceOf() }] });
    await time.advance(60_000);
    expect(job("late")?.status).toBe("PRINT_JOB_ERROR");
    time.set(time.now() + DAY * 1000);
    kitchen.set({ isSilent: false });
    location.store.dispatch(retryJob("late"));
    await time.advance(5000);
    // Compares the pictures themselves, since the outer `pictures` has no entry for a label with a
    // date.
    const pictures = kitchen.labels.splice(0).flatMap((out) => out.pictures);
    expect(pictures.map((png) => `data:image/png;base64,${png.toString("base64")}`)).toEqual([today.png]);
  });

  it("gets only what it has not had yet when the job is tried again, wherever the line broke", async () => {
    // Ten runs, from 100 to 1810 bytes, so that the line breaks within different labels and at
    // different points of the exchange.
    for (let bytes = 100; bytes < 2000; bytes += 190) {
      const id = `after ${bytes}`;
      print(id, NAMES);
      kitchen.cutAfter(bytes);
      await time.advance(30_000);
      kitchen.cutAfter(Infinity);
      location.store.dispatch(retryJob(id));
      await time.advance(10_000);
      // Where it broke before the printer's answer, nobody can know that the printer had all of the label.
      const names = printed();
      // Repeats that follow each other count as one: soup, pie, pie, salad becomes soup, pie,
      // salad. A label that never came out or came in the wrong order fails here, and the id tells
      // after how many bytes.
      expect([id, names.filter((name, at) => name !== names[at - 1])]).toEqual([id, NAMES]);
      // Only the label at which the line broke may come twice, so four is the most for three
      // names.
      expect(names.length).toBeLessThanOrEqual(NAMES.length + 1);
    }
  });

  it("gets nothing more of what somebody has taken out of the queue", async () => {
    print("before", ["salad"]);
    await time.advance(1000);
    // The printer says nothing, though its line is still open.
    kitchen.set({ isSilent: true });
    print("first", ["soup"]);
    print("second", ["pie"]);
    await time.advance(1000);
    location.store.dispatch(removeJob("first"));
    location.store.dispatch(clearAllJobs());
    kitchen.set({ isSilent: false });
    await time.advance(60_000);
    // Removal covers the job already handed to the open line as well as the one behind it. It
    // isn't a failure either, so no error is left.
    expect([printed(), location.store.state.printerQueue.error.message]).toEqual([["salad"], ""]);
  });

  it("goes on by itself after a failure elsewhere, and others too", async () => {
    print("before", ["salad"], { printer: deviceOf(counter) });
    await time.advance(2000);
    // The printer says nothing, though its line is still open.
    counter.set({ isSilent: true });
    print("under way", ["soup"], { printer: deviceOf(counter) });
    print("behind it", ["pie"], { printer: deviceOf(counter) });
    print("elsewhere", ["salad"]);
    // Makes the printing task itself fail once, while one job is under way at another printer and
    // a second waits behind it.
    vi.spyOn(PrinterStatusStore, "get").mockImplementationOnce(() => {
      throw new Error("Nobody knows");
    });
    await time.advance(1500);
    // The failure changes nothing about jobs elsewhere: what was printed stays printed, and the
    // open job is still printing rather than failed or sent anew.
    expect(["before", "under way"].map((id) => job(id)?.status)).toEqual([
      "PRINT_JOB_PRINTED",
      "PRINT_JOB_PRINTING",
    ]);
    counter.set({ isSilent: false });
    await time.advance(60_000);
    expect(location.store.errors).toMatchObject([{ failingSaga: "printTask" }]);
    // The soup comes out once although its task was interrupted, and the label whose task failed
    // is printed without anybody trying again.
    expect([printed(), printed(counter)]).toEqual([["salad"], ["salad", "soup", "pie"]]);
    expect(location.store.state.printerQueue.queue).toEqual({});
  });

  it("because it is paused is asked to go on", async () => {
    kitchen.set({ isPaused: true });
    // Puts the pause into the store as well, so that the app knows of it when the job arrives and
    // doesn't depend on when it next asks the printer.
    location.store.dispatch(updateDevice(deviceOf().id, { printerStatus: "PRINTER_PAUSED" }));
    print("paused", NAMES);
    await time.advance(5000);
    expect(printed()).toEqual(NAMES);
  });
});

// Only the first issue is looked at. With `lax` before `strict`, the label is printed although the
// strict row is also too small; with `strict` alone it is refused. A row that the layout doesn't
// have, such as `gone`, refuses nothing.
it("a row decides whether a label with too much text is printed, by the first text that is too small", () => {
  const check = (...rowIds: readonly string[]) =>
    checkInkvelIssues(
      {
        label: {
          ...labelNamed("soup"),
          template: {
            ...labelNamed("soup").template,
            data: { layout: { rows: { strict: { minFontHandling: "errorBlockPrinting" }, lax: {} } } },
          },
        },
      },
      {
        inkvelIssues: rowIds.map((rowId) => ({
          type: WarningType.MinFontSizeConstraintBroken,
          details: { location: { sectionId: "", columnId: "", rowId } },
        })),
      },
    );
  const refusal = "Too much text. Settings prevent printing.";
  expect([check(), check("lax", "strict"), check("strict"), check("gone")]).toEqual([
    null,
    null,
    refusal,
    null,
  ]);
});
