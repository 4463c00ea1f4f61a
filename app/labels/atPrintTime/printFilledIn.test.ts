/*
 * Checks how a filled-in flow becomes a print request: the confirmation can stop it, the chosen
 * printer is passed on under certain conditions, and a printer picked during printing is
 * remembered. The first tests share a helper with a fixed state and mocked printing. The last one
 * uses a real store, because there a dispatched choice has to change what the next call reads.
 */
import { expect, test, vi } from "vitest";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { defaultPreferences } from "../../state/settings/preferences";
import { labelNamed } from "../../testing/labels";
import { openStore } from "../../testing/store";
import type { Label, PrintRequest } from "../printing/PrintRequest";
import { printFilledIn } from "./printFilledIn";
import { AtPrintTimeModule, initializeAtPrintTime } from "./state/atPrintTime";
import { type AtPrintTimeState, initialState } from "./state/AtPrintTimeState";
import type { FlowLabel } from "./state/inputs";

const printer = { id: "one", serial: "one" } as PrinterDevice;
const soup = labelNamed("Soup") as FlowLabel;
const media: Label["template"]["media"] = { id: "stock" };
/**
 * Differs from soup just in naming a stock in its template, which is enough to make the chosen
 * printer not count.
 */
const onStock: FlowLabel = { ...soup, template: { ...soup.template, media } };

/**
 * Runs printFilledIn once on a made-up state and gives its result along with the request that
 * printing received. The request is undefined if printing was never called.
 */
const print = async (labels: readonly FlowLabel[], labelSizes: readonly string[], isMeant = true) => {
  const flow: AtPrintTimeState = {
    ...initialState,
    labels,
    config: { ...initialState.config, quantity: "12" },
    printConfig: { printersForLabelSize: [printer], selectedPrinter: printer, labelSizes },
  };
  const printLabels = vi.fn(async (_request: PrintRequest) => true);
  const confirm = vi.fn(async () => isMeant);
  const settings = { isCollated: true, countsAsOnHand: true, debug: false, confirm };
  const store = { getState: () => ({ atPrintTime: flow }) as State, dispatch: vi.fn() };
  const copies = await printFilledIn(store, printLabels, settings);
  // The quantity is kept as the text "12", so this also checks that it is turned into a number
  // before people are asked.
  expect(confirm).toHaveBeenCalledWith(12);
  return { copies, request: printLabels.mock.lastCall?.[0] };
};

test("nothing is printed that nobody meant", async () => {
  expect(await print([soup], ["2x1"], false)).toEqual({ copies: 0, request: undefined });
});

// The last column is what the request should carry as its printer. Two sizes, or a single label on
// a stock among several labels, make it undefined.
test.each<[string, readonly FlowLabel[], readonly string[], readonly PrinterDevice[] | undefined]>([
  ["for labels of one size", [soup, soup], ["2x1"], [printer]],
  ["not for several sizes", [soup, soup], ["2x1", "3x2"], undefined],
  ["not for a certain stock", [soup, onStock], ["2x1"], undefined],
])("the chosen printer counts: %s", async (_, labels, sizes, selectedPrinter) => {
  const { copies, request } = await print(labels, sizes);
  expect(copies).toBe(12);
  expect(request).toMatchObject({ labels, count: 12, isCollated: true, countsAsOnHand: true });
  expect(request?.selectedPrinter).toEqual(selectedPrinter);
});

test("a printer that people have chosen when they were asked gets the next try", async () => {
  const store = openStore({});
  store.addModules([AtPrintTimeModule]);
  const printers = ["one", "two"].map((id) => ({
    ...printer,
    id,
    labelSize: "2x1",
    connected: ["WiFi"] as const,
  }));
  const rest = { autoPrint: false, products: [], cloudPrinters: [], preferences: defaultPreferences };
  store.dispatch(initializeAtPrintTime({ ...rest, printers, labels: [soup] }));
  const tried: unknown[] = [];
  const printLabels = async ({ selectedPrinter, onPrinterChosen }: PrintRequest) => {
    tried.push(selectedPrinter?.[0]?.id);
    onPrinterChosen?.("two");
    // Refused, so that the second round stands for another try after a failure. The choice was
    // dispatched during the call and has to outlast the refusal.
    return false;
  };
  const settings = { isCollated: false, debug: false, confirm: async () => true };
  // One after the other, since the second call must read the state that the first one changed.
  for (const _ of [1, 2]) await printFilledIn(store, printLabels, settings);
  expect(tried).toEqual(["one", "two"]);
});
