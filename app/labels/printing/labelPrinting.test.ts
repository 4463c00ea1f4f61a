/*
 * Runs label printing from the tap to the paper, with simulated printers, the app's store, the
 * print queue and a test location's database, on a clock that the tests move forward themselves.
 * Tests compare whether a print was accepted, what people were told and which labels came out.
 * Store updates set what the app believes, whereas `set` changes what a printer really does, and
 * many cases live in the gap between the two. The printers are shared by all tests, so the setup
 * before each one resets them.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest";
import type { NetworkStatus } from "../../core/constants";
import { CUSTOM_LABEL_ID, UTILITY_LABELS_SIZE } from "../../core/equipment";
import { toGlobalId } from "../../core/globalId";
import { recentEntries } from "../../core/logging";
import { addToast } from "../../core/toaster/toasts";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../peripherals/printers/CloudPrinter";
import { startDiscovery, updateDevice } from "../../peripherals/state/deviceManager";
import {
  selectPrinterDeviceBySerial,
  setCloudPrinters,
  updatePrinter,
  updateUtilityLabelSize,
} from "../../peripherals/state/printers";
import { rememberAnswer, rememberChoice } from "../../printing/printers/usualPrinter";
import { retryAllJobs, submitToQueue } from "../../printing/state/printerQueue";
import { printingTasks } from "../../printing/tasks/rootTask";
import { labelToImage } from "../../rendering/labelToImage";
import { userLoginDone } from "../../state/auth/personAuth";
import { setFeatureToggles } from "../../state/featureToggles";
import { defaultPreferences } from "../../state/settings/preferences";
import { updateSyncItem } from "../../state/syncInfo";
import { labelNamed } from "../../testing/labels";
import { query } from "../../testing/location.node";
import { ana, ben, idOf } from "../../testing/people";
import { leaveCallsOpen, startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import type { cloudPrintLabels as cloudPrint } from "./cloudPrint";
import { createLabelPrinting, type LabelPrinting } from "./labelPrinting";
import type { Label } from "./PrintRequest";

const kitchen = await startPrinter();
const counter = await startPrinter({
  serial: "D8J193512346",
  address: "192.168.20.42",
  paper: { width: 3, height: 2 },
});
const location = printingLocation();
const { time } = location;

const labelOf = (
  name: string,
  template: Partial<Label["template"]> = {},
  more: Partial<Label> = {},
): Label => {
  // Template changes are merged into the named label's template, while `more` replaces fields of
  // the label itself. Passing a whole template in `more` would therefore drop the merged one.
  const label = labelNamed(name);
  return { ...label, template: { ...label.template, ...template }, ...more };
};
const soup = labelOf("soup");
const salad = labelOf("salad", { width: 3, height: 2 });
/**
 * Without a height this is a label for continuous paper, and its size is written as "4" instead of
 * a width and a height.
 */
const sign = labelOf("sign", { width: 4, height: null });
const cloudPrinter = (labelSize: string): CloudPrinter => ({
  id: toGlobalId("Printer", idOf(labelSize)),
  serial: labelSize,
  labelSize,
  lastKnownStatus: "READY",
});

/** The messages that people were shown, in order. */
let told: string[];
/** What people do who are asked for a printer. Gives its id, or nothing if they close the window. */
const answer = vi.fn<() => Promise<string | undefined>>();
let printing: LabelPrinting;
const cloudPrintLabels = vi.fn<typeof cloudPrint>(async () => ({ success: true }));
/**
 * By default nobody logs in. Tests that need a person replace the result for a single call.
 */
const login = vi.fn(async () => null as typeof ana | null);

/**
 * Reads the store at each call, so a result that is kept in a variable is a snapshot. Some tests
 * rely on that to hold an outdated printer.
 */
const deviceOf = ({ model } = kitchen) =>
  selectPrinterDeviceBySerial(model.serial)(location.store.state) ?? expect.fail("Nobody knows the printer");
const print = async (labels: readonly Label[], more = {}) => {
  const accepted = await time.until(printing.printLabels({ labels, ...more }));
  // Acceptance means that the queue has taken the labels, not that they are out. The ten seconds
  // give the printers time to print before a test counts labels.
  await time.advance(10_000);
  return accepted;
};
/**
 * Looks at the log for prints that were not sent. The log isn't emptied between tests, so callers
 * should look at the last reason and not at the whole list.
 */
const reasons = () =>
  recentEntries().flatMap(({ signature, fields }) =>
    signature.includes("LabelPrintJobNotSent") ? [fields.reason] : [],
  );

// Loads the fonts, which come with the first label that is drawn.
beforeAll(() => labelToImage({ label: soup, dpi: 203 }));

beforeEach(async () => {
  for (const printer of [kitchen, counter]) {
    printer.set({ isSilent: false, isPaused: false, labelsLeft: Infinity });
    // Empties the list in place, as the simulated printer keeps adding to this same array.
    printer.labels.splice(0);
  }
  await location.fill(
    "Printer",
    [kitchen, counter].map(({ model: { serial, address, paper } }) =>
      sharedPrinter({
        id: idOf(serial),
        serial,
        ipAddress: address,
        labelSize: `${paper.width}x${paper.height}`,
        isDefault: 1,
        lastKnownStatus: "ready",
      }),
    ),
  );
  told = [];
  // `mockReset` also drops answers that an earlier test queued and didn't use up. Afterwards
  // people close the window unless a test says otherwise.
  answer.mockReset().mockResolvedValue(undefined);
  cloudPrintLabels.mockClear();
  const tell = (what: string) => async () => void told.push(what);
  printing = createLabelPrinting({
    store: location.store,
    login,
    cloudPrintLabels,
    refusals: {
      noPrintersConnected: tell("no printers"),
      noPrinterForLabelSize: async (size) => void told.push(`only the cloud, for ${size}`),
      noPaperSize: tell("no paper size"),
      // Notes the name of the stock if the label asks for one, otherwise the size, and how many
      // printers there are to choose from. "assign 4 to one of 2" thus means size 4 and two
      // printers.
      assignPrinter: async ({ labelSize, mediaProfile, printers }) => {
        told.push(`assign ${mediaProfile?.name ?? labelSize} to one of ${printers.length}`);
        return answer();
      },
      printerNotReady: async (status, { serial }, count) =>
        void told.push(`${serial} ${status}, ${count} left`),
      failed: () => void told.push("failed"),
    },
  });
  location.startDeviceManager();
  location.start(printingTasks);
  // The device manager has just been started and needs this time to find the printers. Without it,
  // tests would begin with printers that aren't connected.
  await time.advance(30_000);
});

describe("labels", () => {
  it("come out once for each print, however fast they are asked for", async () => {
    // All ten requests are made before the first is awaited, so they overlap. Ten labels at the
    // kitchen show that none was merged with another or sent twice.
    const burst = Array.from({ length: 10 }, () => printing.printLabels({ labels: [soup] }));
    expect(await time.until(Promise.all(burst))).toEqual(burst.map(() => true));
    await time.advance(10_000);
    expect(kitchen.labels).toHaveLength(10);
    expect(counter.labels).toHaveLength(0);
  });

  it("of two sizes go to their printers", async () => {
    expect(await print([soup, salad], { count: 2 })).toBe(true);
    // Two copies of each label make four in all, two at each printer, and still there is one
    // message that names both.
    expect([kitchen.labels.length, counter.labels.length]).toEqual([2, 2]);
    expect(location.heard(addToast)).toMatchObject([
      { toast: { toastId: "PRINTED", content: "Printed: soup, salad" } },
    ]);
  });

  it("of two sizes count as printed when both printers have printed them, and one that is lost is named", async () => {
    // Hides the outer `told` on purpose of this test: here the toasts count, which come after
    // acceptance, and not the refusals.
    const told = () => location.heard(addToast).map(({ toast }) => toast?.content);
    // The app has to believe that the printer is ready while its roll is empty. Otherwise the
    // print would be refused at the start and never reach the queue.
    location.store.dispatch(updateDevice(deviceOf().id, { printerStatus: "READY" }));
    kitchen.set({ labelsLeft: 0 });
    expect(await print([salad, soup])).toBe(true);
    expect([kitchen, counter].map(({ labels }) => labels.length)).toEqual([0, 1]);
    expect(told()).toEqual([expect.stringMatching(/^Out of labels/)]);
    // The printer goes silent with the label still pending and then comes back with paper. Nobody
    // can tell by then whether soup was printed, so it is named as possibly missing, while salad
    // is confirmed.
    kitchen.set({ isSilent: true });
    await time.advance(20_000);
    kitchen.set({ isSilent: false, labelsLeft: Infinity });
    await time.advance(90_000);
    expect(told().at(-2)).toContain("These labels may be missing: soup.");
    expect(told().at(-1)).toBe("Printed: salad");
  });

  it("come out at the default printer, or at one that somebody has chosen since", async () => {
    const { store } = location;
    const change = (printer: typeof kitchen, changes: Parameters<typeof updatePrinter>[1]) =>
      store.dispatch(updatePrinter(deviceOf(printer).id, changes));
    const printed = async (label = soup) => {
      // Compares the kitchen's count before and after, since labels of earlier steps are still in
      // the list. An accepted print that didn't add to it must have gone to the counter.
      const before = kitchen.labels.length;
      if (!(await print([label]))) return "nowhere";
      return kitchen.labels.length > before ? "kitchen" : "counter";
    };
    // Another device may have made its own printer the default.
    change(kitchen, { isDefault: false });
    expect(await printed(), "the only one").toBe("kitchen");
    // Now both printers have 2x1 labels and neither is the default, so nothing decides between
    // them and people are asked. They close the window, hence "nowhere".
    change(counter, { labelSize: "2x1", configuration: { labelSize: "2x1" }, isDefault: false });
    expect(await printed(), "one of several").toBe("nowhere");
    expect(told).toEqual(["assign 2x1 to one of 2"]);
    store.dispatch(rememberChoice("2x1", counter.model.serial, defaultPreferences));
    expect(await printed(), "the chosen one").toBe("counter");
    // The default was set after the choice was remembered, so it outranks the choice from here on.
    change(kitchen, { isDefault: true });
    expect(await printed(), "the new default").toBe("kitchen");
    change(kitchen, { isDefault: false });
    change(counter, { isDefault: true });
    expect(await printed(), "the next default").toBe("counter");
    const onStock = labelOf("soup", { media: { id: "prep" } });
    // Only the kitchen is known to have the stock, yet the default printer still wins, because
    // nothing is known about what is in it. Once the counter is known to hold another stock, the
    // label moves to the kitchen.
    change(kitchen, { configuration: { mediaProfile: "prep" } });
    expect(await printed(onStock), "the default, which may have the stock").toBe("counter");
    change(counter, { configuration: { mediaProfile: "freezer" } });
    expect(await printed(onStock), "the one with the stock").toBe("kitchen");
    change(kitchen, { configuration: { mediaProfile: "prep" } });
    change(counter, { configuration: { mediaProfile: "freezer" } });
    const before = [kitchen.labels.length, counter.labels.length];
    expect(await print([labelOf("ice", { media: { id: "freezer" } }), onStock, soup])).toBe(true);
    // Ice goes to the counter for its stock, the second label to the kitchen for its own, and
    // plain soup to the counter as the default: one and two.
    const added = [kitchen, counter].map(({ labels }, at) => labels.length - (before[at] ?? 0));
    expect(added, "each of a batch").toEqual([1, 2]);
  });

  it("come out where somebody has chosen while the default printer doesn't answer, and there again when it does", async () => {
    const { store } = location;
    const change = (printer: typeof kitchen, changes: Parameters<typeof updateDevice>[1]) =>
      store.dispatch(updateDevice(deviceOf(printer).id, changes));
    change(counter, { labelSize: "2x1", configuration: { labelSize: "2x1" }, isDefault: false });
    // A function, because both devices have to be read from the store at the time of each choice.
    const choose = () =>
      store.dispatch(
        rememberAnswer("2x1", deviceOf(counter), [deviceOf(), deviceOf(counter)], defaultPreferences),
      );
    store.dispatch(setFeatureToggles({}));
    // The second round shows that a choice ends with its outage: if it outlived the first one,
    // people would not be asked again and the first print would be accepted.
    for (const outage of ["first", "second"]) {
      kitchen.set({ isSilent: true });
      await time.advance(90_000);
      expect(await print([soup]), `${outage}: people are asked`).toBe(false);
      choose();
      expect(await print([soup]), outage).toBe(true);
      expect(await print([soup]), outage).toBe(true);
      // `splice(0).length` counts the labels and removes them, so each round starts from zero.
      expect([kitchen, counter].map(({ labels }) => labels.splice(0).length)).toEqual([0, 2]);
      kitchen.set({ isSilent: false });
      await time.advance(90_000);
      expect(await print([soup]), `${outage}: afterwards`).toBe(true);
      expect([kitchen, counter].map(({ labels }) => labels.splice(0).length)).toEqual([1, 0]);
    }
    expect(told).toEqual(["assign 2x1 to one of 2", "assign 2x1 to one of 2"]);
    kitchen.set({ isSilent: true });
    await time.advance(90_000);
    // The choice is made while the default printer is off, and then the two swap places without
    // time for a new search. The label must go to the default printer without a question, so the
    // number of questions stays at two.
    choose();
    kitchen.set({ isSilent: false });
    counter.set({ isSilent: true });
    change(counter, { printerStatus: "CONNECTION_ERROR", connected: [] });
    expect(await print([soup]), "the default printer is back, and the other one off").toBe(true);
    expect([told.length, kitchen.labels.splice(0).length]).toEqual([2, 1]);
    counter.set({ isSilent: false });
    await time.advance(90_000);
    change(kitchen, { isDefault: false });
    choose();
    expect(await print([soup]), "without a default printer the choice stays").toBe(true);
    expect(counter.labels).toHaveLength(1);
  });

  it("that every location has are as large as the chosen paper", async () => {
    const note = labelOf(
      "note",
      { width: UTILITY_LABELS_SIZE, height: UTILITY_LABELS_SIZE },
      { id: CUSTOM_LABEL_ID },
    );
    expect(await print([note])).toBe(false);
    expect(told).toEqual(["no paper size"]);
    location.store.dispatch(updateUtilityLabelSize("3x2"));
    expect(await print([note])).toBe(true);
    // This label has the id of an ordinary one, so it is the width in its template alone that
    // makes it take the size of the paper.
    expect(await print([{ ...note, id: soup.id }]), "also where a company leaves it open").toBe(true);
    expect(counter.labels).toHaveLength(2);
    // Another device doesn't know the size that such labels have here.
    location.store.dispatch(setCloudPrinters([cloudPrinter("4")]));
    location.store.dispatch(updateUtilityLabelSize("4"));
    // Its id still marks the label as one that takes the size of the paper, although the template
    // now has a width of 4. The cloud printer for size 4 must not get it.
    expect(await print([{ ...note, template: { ...note.template, width: 4, height: null } }])).toBe(false);
    expect(told.at(-1)).toBe("assign 4 to one of 2");
    // Continuous paper has no height, and labels on it are square.
    location.store.dispatch(updateDevice(deviceOf().id, { labelSize: "2" }));
    location.store.dispatch(updateUtilityLabelSize("2"));
    expect(await print([note])).toBe(true);
    expect(kitchen.labels).toHaveLength(1);
  });

  it("that ask for a login wait for it", async () => {
    const signed = labelOf("signed", { requiresAuth: true });
    // One label that needs a login holds back the whole batch, soup included. Closing the login is
    // people's own decision, so nothing is explained to them.
    expect(await print([soup, signed])).toBe(false);
    expect([told, kitchen.labels.length]).toEqual([[], 0]);
    login.mockRejectedValueOnce(new Error("The window could not be loaded"));
    expect(await print([signed])).toBe(false);
    expect(told).toEqual(["failed"]);
    login.mockResolvedValueOnce(ana);
    expect(await print([soup, signed])).toBe(true);
    // With a person logged in already, the print must not open the login again. The mock is
    // cleared first, as the earlier steps did call it.
    location.store.dispatch(userLoginDone(ana));
    login.mockClear();
    expect(await print([signed])).toBe(true);
    expect(login).not.toHaveBeenCalled();
  });

  it("go to another device where only that one has such a printer", async () => {
    location.store.dispatch(setCloudPrinters([cloudPrinter("2x1"), cloudPrinter("4")]));
    // The batch is split: three copies of soup come out here, and sign goes to the other device
    // with the count of three.
    expect(await print([soup, sign], { count: 3 })).toBe(true);
    expect(cloudPrintLabels).toHaveBeenLastCalledWith([sign], 3);
    expect(kitchen.labels).toHaveLength(3);
    // What was entered for a label would not reach another device.
    expect(await print([{ ...sign, requiresInput: true }])).toBe(false);
    expect(told).toEqual(["assign 4 to one of 2"]);
    // A printer of another device that somebody has chosen gets the labels.
    await print([soup], { selectedPrinter: [cloudPrinter("2x1")] });
    expect(cloudPrintLabels).toHaveBeenLastCalledWith([soup], undefined);
    // One unit of sign is on hand. The print that succeeds adds its three copies, which makes
    // four; the one that fails on the other device adds none, so four it stays.
    await location.fill("DateCodeOnHand", [{ dateCodeId: idOf("sign"), unitsOnHand: 1 }]);
    expect(await print([soup, sign], { count: 3, countsAsOnHand: true })).toBe(true);
    cloudPrintLabels.mockResolvedValueOnce({ success: false });
    expect(await print([soup, sign], { count: 3, countsAsOnHand: true })).toBe(false);
    expect(await query("SELECT unitsOnHand FROM DateCodeOnHand")).toEqual([{ unitsOnHand: 4 }]);
  });
});

const setNetwork = (status: NetworkStatus) =>
  location.store.dispatch(updateSyncItem("connectivityStatus", status));
/**
 * Changes what the app knows, not the printers, which go on answering.
 */
const disconnect = () => {
  for (const printer of [kitchen, counter])
    location.store.dispatch(updateDevice(deviceOf(printer).id, { connected: [] }));
};
/**
 * Silences the printers as well, so that a new search doesn't find them again.
 */
const switchOff = () => {
  for (const printer of [kitchen, counter]) printer.set({ isSilent: true });
  disconnect();
};
const loseNetwork = () => setNetwork("none");

it("a label that is wanted before the printers are found waits for them, and names who wanted it", async () => {
  disconnect();
  location.store.dispatch(userLoginDone(ana));
  // Not awaited here, because the test has to change the person and the connection while the print
  // is waiting.
  const accepted = printing.printLabels({ labels: [soup] });
  await time.advance(2000);
  // Ben logs in between the tap and the print. The record must still name Ana, which fails if the
  // person is read when the label is printed.
  location.store.dispatch(userLoginDone(ben));
  location.store.dispatch(updateDevice(deviceOf().id, { connected: ["WiFi"] }));
  expect(await time.until(accepted)).toBe(true);
  expect(told).toEqual([]);
  await time.advance(10_000);
  const printed = await query("SELECT startPersonId FROM DateCodeLabel ORDER BY rowid DESC LIMIT 1");
  expect(printed).toEqual([{ startPersonId: idOf("ana") }]);
});

it("a label that is wanted as soon as the network is back comes out", async () => {
  loseNetwork();
  await time.advance(120_000);
  setNetwork("wifi");
  expect(await print([soup])).toBe(true);
  expect([told, kitchen.labels.length]).toEqual([[], 1]);
});

describe("where two printers have labels of a size, one comes out", () => {
  const ice = labelOf("ice", { media: { id: "freezer", name: "Freezer" } });
  const change = (printer: typeof kitchen, changes: Partial<PrinterDevice>) =>
    location.store.dispatch(updatePrinter(deviceOf(printer).id, changes));
  const choose = async () =>
    location.store.dispatch(rememberChoice("2x1", counter.model.serial, defaultPreferences));
  const giveStocks = async () => {
    await location.fill("LabelMedia", [{ id: "prep" }, { id: "freezer" }]);
    change(kitchen, { configuration: { mediaProfile: "prep" } });
    change(counter, { configuration: { mediaProfile: "freezer" } });
    await time.advance(1000);
  };
  const printed = () => [kitchen, counter].map(({ labels }) => labels.splice(0).length);
  beforeEach(async () => {
    location.store.dispatch(setFeatureToggles({}));
    // Both printers have 2x1 labels from here on, and the kitchen stays the default. Labels at the
    // counter therefore prove that a choice or a stock was respected.
    change(counter, { labelSize: "2x1", isDefault: false });
    await time.advance(5000);
  });

  it.each([
    ["was chosen", choose, soup],
    ["has its stock", giveStocks, ice],
  ])("at the one that %s, also when the network was away for a moment", async (_, prepare, label) => {
    await prepare();
    loseNetwork();
    // The tap falls into the gap without a network, which ends three seconds later. The print has
    // to wait and then keep to the counter, and not settle for the default or give up.
    const accepted = printing.printLabels({ labels: [label] });
    await time.advance(3000);
    setNetwork("wifi");
    expect(await time.until(accepted)).toBe(true);
    await time.advance(10_000);
    expect([told, printed()]).toEqual([[], [0, 1]]);
  });

  it("at no other one before people are asked, where the chosen one is off and none is the default", async () => {
    await choose();
    // Without this the kitchen would be the default and could stand in. As it is, it has fitting
    // labels but nobody has picked it, so people are asked first.
    change(kitchen, { isDefault: false });
    counter.set({ isSilent: true });
    await time.advance(90_000);
    expect(await print([soup])).toBe(false);
    expect([told, printed()]).toEqual([["assign 2x1 to one of 2"], [0, 0]]);
  });

  describe("at the one that people choose when they are asked,", () => {
    beforeEach(() => change(kitchen, { isDefault: false }));
    // Stands for people who leave the window open for some minutes before they choose the counter.
    const sayCounter = async (minutes = 0) => {
      await time.advance(minutes * 60_000);
      return deviceOf(counter).id;
    };

    it("at once, with the name and the time of the tap", async () => {
      location.store.dispatch(userLoginDone(ana));
      // The queue counts in whole seconds. Ten minutes pass in the window, so a time taken after
      // the answer would be 600 too high.
      const tappedAt = Math.floor(time.now() / 1000);
      answer.mockImplementation(async () => {
        location.store.dispatch(userLoginDone(ben));
        return sayCounter(10);
      });
      expect([await print([soup]), printed(), told.length]).toEqual([true, [0, 1], 1]);
      expect(location.heard(submitToQueue)).toMatchObject([{ requestTime: tappedAt }]);
      const records = await query("SELECT startPersonId FROM DateCodeLabel ORDER BY rowid DESC LIMIT 1");
      expect(records).toEqual([{ startPersonId: idOf("ana") }]);
    });

    it("in place of the one that they had chosen before, which has got other labels", async () => {
      // Taken before the kitchen gets other labels, so the request carries a printer whose size is
      // out of date.
      const selected = deviceOf();
      change(kitchen, { labelSize: "3x2" });
      answer.mockImplementation(() => sayCounter());
      expect([await print([soup], { selectedPrinter: [selected] }), printed()]).toEqual([true, [0, 1]]);
    });

    it("each paper of a batch, and none of it if they are not sure of one", async () => {
      const prep = labelOf("prep", { media: { id: "prep" } });
      // Only the first of two questions gets an answer, and the second window is closed. Both
      // questions are asked, but neither label is printed, not even the one that has a printer.
      answer.mockResolvedValueOnce(deviceOf().id);
      expect([await print([soup, prep]), printed(), told.length]).toEqual([false, [0, 0], 2]);
      // With both answered, one label goes to each printer. Two more questions bring the total to
      // four.
      answer.mockResolvedValueOnce(deviceOf().id).mockImplementationOnce(() => sayCounter());
      expect([await print([soup, prep]), printed(), told.length]).toEqual([true, [1, 1], 4]);
    });

    it("unless it has run out by then, or the company has changed the label", async () => {
      answer.mockImplementationOnce(async () => {
        // The label changes while the window is open. The print must notice that after the answer,
        // and say so instead of printing what people no longer expect.
        await location.fill("DateCode", [{ id: idOf("soup"), productName: "Soup with nuts" }]);
        return sayCounter();
      });
      await print([soup]);
      expect(printed()).toEqual([0, 0]);
      expect(location.heard(addToast).at(-1)?.toast?.content).toMatch(
        /^soup could not be printed\. Somebody else has changed this meanwhile/,
      );
      location.store.dispatch(updateDevice(deviceOf(counter).id, { printerStatus: "PAPER_OUT" }));
      counter.set({ labelsLeft: 0 });
      answer.mockImplementationOnce(() => sayCounter());
      expect(await print([soup])).toBe(false);
      expect(told.at(-1)).toBe(`${counter.model.serial} PAPER_OUT, 1 left`);
    });

    it("but not where a new roll has to go in first", async () => {
      // The counter has 2x1 labels and sign needs size 4. Choosing it there doesn't load the right
      // roll, so nothing is printed and the question isn't repeated.
      answer.mockImplementationOnce(() => sayCounter());
      expect([await print([sign]), printed(), told]).toEqual([false, [0, 0], ["assign 4 to one of 2"]]);
    });
  });

  it("at the default one where the printer with its stock is off, until that answers", async () => {
    await giveStocks();
    counter.set({ isSilent: true });
    await time.advance(90_000);
    // The counter holds the stock but doesn't answer, so the default printer stands in without a
    // question. This lasts until the counter is back, as the second print shows.
    expect([await print([ice]), printed()]).toEqual([true, [1, 0]]);
    counter.set({ isSilent: false });
    await time.advance(90_000);
    expect([await print([ice]), printed()]).toEqual([true, [0, 1]]);
    expect(told).toEqual([]);
  });
});

it.each([
  ["and hear that it is off", 20, false],
  ["that come out at another one meanwhile", 4, true],
])(
  "a printer is searched for once a minute, and found at a new address, while people tap for labels %s",
  async (_, seconds, hasStandIn) => {
    const { store } = location;
    const OLD_ADDRESS = "192.168.20.99";
    // Calls to these addresses get no answer at all, as with a device that is gone. The kitchen's
    // own address is among them just while it is silent, so the condition is evaluated for each
    // call.
    leaveCallsOpen(
      (address) =>
        address === OLD_ADDRESS || (address === deviceOf().ipAddress && kitchen.condition.isSilent),
    );
    store.dispatch(setFeatureToggles({}));
    let accepted = 0;
    const tapFor = async (duration: number) => {
      const end = time.now() + duration;
      while (time.now() < end) {
        // The next tap is timed from the start of this one. A print that takes a while shortens
        // the pause, and one that takes longer than the interval is followed by the next at once.
        const next = time.now() + seconds * 1000;
        if (await time.until(printing.printLabels({ labels: [soup] }))) accepted += 1;
        await time.advance(Math.max(0, next - time.now()));
      }
    };
    kitchen.set({ isSilent: true });
    await tapFor(120_000);
    if (hasStandIn) {
      store.dispatch(updateDevice(deviceOf(counter).id, { labelSize: "2x1", isDefault: false }));
      const printers = [deviceOf(), deviceOf(counter)];
      store.dispatch(rememberAnswer("2x1", deviceOf(counter), printers, defaultPreferences));
    }
    const searches = () => location.heard(startDiscovery).length;
    const before = searches();
    await tapFor(600_000);
    // Ten minutes at one search a minute give ten, or nine depending on where the period starts.
    // Taps alone would cause far more: at one every four seconds there could be 150.
    expect([9, 10]).toContain(searches() - before);

    kitchen.set({ isSilent: false });
    // The printer answers again, but the app has an address where nobody does. Seventy seconds are
    // enough for one more search, which has to correct it.
    store.dispatch(updateDevice(deviceOf().id, { ipAddress: OLD_ADDRESS }));
    await tapFor(70_000);
    const { length } = kitchen.labels;
    expect(await print([soup])).toBe(true);
    expect(kitchen.labels).toHaveLength(length + 1);
    store.dispatch(retryAllJobs());
    await time.advance(60_000);
    // `accepted` counts the taps in the loops, and the one extra is the single print above.
    // Retrying all jobs first brings out what is left, and would also expose a label that is
    // printed twice.
    expect(kitchen.labels.length + counter.labels.length, "each label came out once").toBe(accepted + 1);
  },
);

/**
 * Tells the app that the paper is out and leaves the printer as it is. Tests that mean an empty
 * printer set `labelsLeft` too.
 */
const knownToBeOut = (printer = kitchen) =>
  location.store.dispatch(updateDevice(deviceOf(printer).id, { printerStatus: "PAPER_OUT" }));

describe("a print that cannot be", () => {
  // The columns are the case, what happens first, the labels, further options, what people are
  // told and the reason in the log.
  it.each<[string, () => void, readonly Label[], object, string, string]>([
    ["no printer", loseNetwork, [soup], {}, "no printers", "PrinterNotFound"],
    [
      "printers of other devices, but no network",
      () => {
        loseNetwork();
        location.store.dispatch(setCloudPrinters([cloudPrinter("2x1")]));
      },
      [sign],
      {},
      "no printers",
      "PrinterNotFound",
    ],
    [
      "its own printer is off",
      () => {
        switchOff();
        location.store.dispatch(setCloudPrinters([cloudPrinter("2x1")]));
      },
      [soup],
      {},
      "no printers",
      "PrinterNotFound",
    ],
    [
      "only printers of other devices, with other labels",
      () => {
        switchOff();
        location.store.dispatch(setCloudPrinters([cloudPrinter("2x1")]));
      },
      [sign],
      {},
      "only the cloud, for 4",
      "NoPrinterForLabelSize",
    ],
    ["a size that nobody has", () => {}, [soup, sign], {}, "assign 4 to one of 2", "NoPrinterForLabelSize"],
    [
      "a stock that nobody has",
      () => {},
      [labelOf("fish", { width: 4, height: 1, media: { id: idOf("stock"), name: "Freezer" } })],
      {},
      "assign Freezer to one of 2",
      "NoPrinterForLabelSize",
    ],
    [
      "no paper",
      () => {
        // Two labels with three copies each make the six that are left. Soup would fit the
        // kitchen, which has paper, but a batch that can't be printed as a whole isn't begun.
        counter.set({ labelsLeft: 0 });
        knownToBeOut(counter);
      },
      [soup, salad],
      { count: 3 },
      `${counter.model.serial} PAPER_OUT, 6 left`,
      "PAPER_OUT",
    ],
  ])("is explained: %s", async (_, happen, labels, more, expected, reason) => {
    happen();
    expect(await time.until(printing.printLabels({ labels, ...more }))).toBe(false);
    expect(told).toEqual([expected]);
    expect(reasons().at(-1)).toBe(reason);
    // A label that was queued by mistake would need a moment to come out, so the check waits for
    // it.
    await time.advance(5000);
    expect(kitchen.labels).toHaveLength(0);
  });

  it("can be as soon as there is a new roll", async () => {
    // The app's knowledge is out of date, as the printer does have labels. The print must find
    // that out and not refuse because of the stored status.
    knownToBeOut();
    expect(await print([soup])).toBe(true);
    expect([told, kitchen.labels.length]).toEqual([[], 1]);
  });

  it("is explained when the chosen printer has other labels", async () => {
    // The kitchen has the right labels, but the print must not move there on its own when somebody
    // has chosen the counter.
    expect(await print([soup], { selectedPrinter: [deviceOf(counter)] })).toBe(false);
    expect(told).toEqual(["assign 2x1 to one of 2"]);
    expect(reasons().at(-1)).toBe("PRINTER NOT FOUND");
  });

  it("is explained when the chosen printer has got other labels since, also where another one has those", async () => {
    const chosen = deviceOf();
    // A copy of the kitchen that keeps the 2x1 labels. It makes three printers, and it shows that
    // a fitting one doesn't replace the chosen one unasked.
    const pass = { ...chosen, id: "pass", serial: "pass", isDefault: false };
    location.store.dispatch(updateDevice(pass.id, pass));
    location.store.dispatch(updateDevice(chosen.id, { labelSize: deviceOf(counter).labelSize }));
    expect(await print([soup], { selectedPrinter: [chosen] })).toBe(false);
    expect([told, kitchen.labels.length]).toEqual([["assign 2x1 to one of 3"], 0]);
  });

  it("is explained when the chosen printer has run out of paper since", async () => {
    const chosen = deviceOf(counter);
    counter.set({ labelsLeft: 0 });
    knownToBeOut(counter);
    expect(await print([salad], { selectedPrinter: [chosen] })).toBe(false);
    expect(told).toEqual([`${counter.model.serial} PAPER_OUT, 1 left`]);
  });

  // Each case changes the second printer or the first one's condition. People get a choice where
  // the second could print the label, and otherwise hear about the state of their own printer.
  it.each<[string, Partial<PrinterDevice>, () => void, string]>([
    ["another one is ready", { printerStatus: "READY" }, () => {}, "assign Prep to one of 2"],
    [
      "the other one has another stock",
      { configuration: { mediaProfile: "freezer" } },
      () => {},
      "CONNECTION_ERROR",
    ],
    ["the other one has run out", { printerStatus: "PAPER_OUT" }, () => {}, "CONNECTION_ERROR"],
    [
      "the other one was switched on just now",
      { printerStatus: "CONNECTION_ERROR", ipAddress: counter.model.address },
      () => {},
      "assign Prep to one of 2",
    ],
    ["its own answers again", {}, () => kitchen.set({ isSilent: false, labelsLeft: 0 }), "PAPER_OUT"],
  ])(
    "lets people choose another printer where its own doesn't answer: %s",
    async (_, other, happen, expected) => {
      const { store } = location;
      const pass = { ...deviceOf(), id: "pass", serial: "pass", isDefault: false };
      // `other` is spread last, so a case can replace the stock or the status that the copy would
      // have.
      store.dispatch(updateDevice(pass.id, { ...pass, configuration: { mediaProfile: "prep" }, ...other }));
      kitchen.set({ isSilent: true });
      store.dispatch(updateDevice(deviceOf().id, { printerStatus: "CONNECTION_ERROR" }));
      // Runs after the status is stored, so in the last case the app still believes in a
      // connection error while the printer answers that it has no paper.
      happen();
      const onStock = labelOf("soup", { media: { id: "prep", name: "Prep" } });
      expect(await print([salad, onStock])).toBe(false);
      expect(told).toEqual([expect.stringContaining(expected)]);
    },
  );

  it("of no copies is none", async () => {
    expect(await print([soup], { count: 0 })).toBe(true);
    // The empty queue matters as much as the missing labels: a job for zero copies must not be
    // created at all.
    expect([told, kitchen.labels.length, location.store.state.printerQueue.queue]).toEqual([[], 0, {}]);
  });
});

it("prints a label that was made for this print alone, but not on another device, which has no such label", async () => {
  expect(await print([{ ...soup, id: "products-grid-label" }])).toBe(true);
  expect(kitchen.labels).toHaveLength(1);
  location.store.dispatch(setCloudPrinters([cloudPrinter("4")]));
  // A printer for size 4 exists on another device, yet people are asked to assign one here.
  expect(await print([{ ...sign, id: "products-grid-label" }])).toBe(false);
  expect(told).toEqual(["assign 4 to one of 2"]);
});
