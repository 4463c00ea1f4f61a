/*
 * Runs the whole flow in a browser, from opening it to the print request, with a simulated scale.
 * Only printing and the external screens are replaced. Each test opens a label through the helpers
 * below, puts loads on the scale in grams, and then checks the fields, the texts on the screen and
 * the weights that reached printing. Order matters within a test, because whether a load counts
 * depends on what lay on the scale before it.
 */
import { type ReactNode, useEffect } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { usePromisePortal } from "../../../components";
import { formatPrice } from "../../../rendering/values/price";
import { setFeatureToggle } from "../../../state/featureToggles";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { type Items, labelWith } from "../../../testing/labels";
import { plugInScale } from "../../../testing/scale";
import { drawScreen } from "../../../testing/screen";
import { createLabelPrinting, type LabelPrinting } from "../../printing/labelPrinting";
import type { Label, PrintRequest } from "../../printing/PrintRequest";
import { openAtPrintTime } from "../openAtPrintTime";

vi.mock("../../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));
// Keeps the real functions and wraps them in spies, so that tests can step in where a real device
// would be read.
vi.mock("../../../scale/readScale", { spy: true });

/**
 * Mock factories run before the rest of the module, so what they share with the tests has to be
 * hoisted as well. It is an object so that a test can put another list into it.
 */
const attached = vi.hoisted(() => ({ screens: [] as string[] }));
vi.mock("../../../platform/externalScreens", () => ({
  externalScreens: {
    // Tells the list once, on subscribing, and no changes after that. A test has to set its
    // screens before it opens the label.
    subscribe(listener: (screens: readonly string[]) => void) {
      listener(attached.screens);
      return () => {};
    },
    // Draws the second screen as a named region of the same page, where tests can find it by its
    // role.
    View: ({ screen, children }: { readonly screen: string; readonly children: ReactNode }) => (
      <section aria-label={screen}>{children}</section>
    ),
  },
}));

const time = driveClock();
const printLabels = vi.fn<(request: PrintRequest) => Promise<boolean>>();
const fetchLabelDetails = vi.fn<LabelPrinting["fetchLabelDetails"]>();

// The mocks are shared by all tests. Without the reset, prints of an earlier test would turn up in
// the next one's list.
beforeEach(async () => {
  await page.viewport(1280, 800);
  printLabels.mockReset().mockResolvedValue(true);
  // Gives back the label it was asked about, as if nothing had changed since it was opened.
  fetchLabelDetails.mockReset().mockImplementation(async (found) => found as Label);
  const unused = vi.fn();
  vi.mocked(createLabelPrinting).mockReturnValue({
    printLabels,
    authenticateLabelAction: unused,
    fetchLabelDetails,
  });
});

interface OpenerProps {
  readonly label: Label | readonly Label[];
  readonly autoPrintOnAptCompleted?: boolean;
}

/**
 * Opens the flow from an effect, as the function for that comes from a hook. The label has to stay
 * the same object between renders, or the flow would be opened again.
 */
const Opener = ({ label, autoPrintOnAptCompleted }: OpenerProps) => {
  const { showPortalAsync } = usePromisePortal();
  useEffect(() => {
    void openAtPrintTime(showPortalAsync, { label, autoPrintOnAptCompleted });
  }, [showPortalAsync, label, autoPrintOnAptCompleted]);
  return null;
};

const weight = { type: "WeightInput", label: "Weight", useScale: true, defaultUnit: "kg" };

/**
 * The label under test comes last, after any others of the batch. The scale is plugged in once the
 * flow is drawn, and the wait for the field makes sure that tests start with the input in place.
 */
const open = async (items: Items, autoPrintOnAptCompleted = false, ...others: readonly Label[]) => {
  const label = [...others, labelWith(items)];
  const screen = drawScreen(<Opener label={label} autoPrintOnAptCompleted={autoPrintOnAptCompleted} />);
  // Tests go on weighing after a print, so the flow has to stay open.
  screen.store.dispatch(setFeatureToggle("MOBILE_LABELS_PRINT_DOES_NOT_EXIT", true));
  const scale = plugInScale(screen.store);
  await expect.element(field("Weight")).toBeVisible();
  return { ...screen, scale };
};
/**
 * Exact, because "Tare" would otherwise also find "No tare" and "Record tare".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name });
const says = (text: string) => expect.element(page.getByText(text).first()).toBeVisible();
/**
 * The weight on the first label of each print request, in the order of the requests. Refused
 * prints are in it too, since it counts calls and not successes.
 */
const printed = () =>
  printLabels.mock.calls.map(
    ([{ labels }]) => (labels[0]?.template.templateVars as Items | undefined)?.weight?.input,
  );

test("a label weighs what lies on the scale, and nothing while that cannot be told", async () => {
  const { scale, place } = await open({ weight });
  const weighs = (text: string) => expect.element(field("Weight")).toHaveValue(text);
  scale.weigh(0);
  await button("Print").click();
  const refusal = page.getByRole("alert");
  await expect.element(refusal).toHaveTextContent("Place product on scale");
  // A new reading takes the old refusal away, so the next one surely comes from the next press.
  scale.weigh(-20);
  await expect.element(refusal).not.toBeInTheDocument();
  await button("Print").click();
  await expect.element(refusal).toHaveTextContent("Invalid weight - Please zero the scale");
  scale.weigh(0);
  await expect.element(refusal).not.toBeInTheDocument();
  // 430 g in an input that counts in kg, written with two decimals.
  scale.weigh(430);
  await weighs("0.43");
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);

  // The weight follows the scale also while another input is active.
  await field("Quantity").click();
  scale.weigh(433, { isStable: false });
  await weighs("");
  await button("Print").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("Stabilizing...");
  await field("Weight").click();
  // Each trouble starts from a filled field, so that an empty one can only come from the trouble
  // itself. Unplugging has to be last, as the steps below need the scale gone.
  for (const trouble of [
    () => scale.say("outOfRange"),
    () => scale.say(null),
    () => scale.weigh(-20),
    () => scale.weigh(2),
    () => scale.unplug(),
  ]) {
    scale.weigh(430);
    await weighs("0.43");
    trouble();
    await weighs("");
  }
  // Without a scale people can type.
  await says("Scale not connected.");
  await button("2").click();
  await weighs("2");
  // The typed weight goes when the scale is back.
  await button("Find devices").click();
  await weighs("");
  scale.weigh(500);
  await weighs("0.50");
  expect(printed()).toEqual([]);
  await button("Print").click();
  await expect.poll(printed).toEqual(["0.50"]);
  await says("Remove product from scale");
  // The same load gives no second label until it has been taken off.
  await button("Print").click();
  expect(printed()).toEqual(["0.50"]);
});

test("tray after tray gets a label, each once it has settled and the one before has left the scale", async () => {
  const { scale } = await open({ weight }, true);
  // A load that is there from the start may be a product that already has its label, so it has to
  // leave first.
  scale.weigh(900);
  await says("Remove product from scale");
  scale.weigh(0);
  await says("Place product on scale");
  scale.weigh(300, { isStable: false });
  await says("Stabilizing...");
  scale.weigh(430);
  await says("Auto printing");
  await time.advance(1000);
  await says("Remove product from scale");
  // Another weight without an empty scale in between does not count as a new product.
  scale.weigh(500, { isStable: false });
  scale.weigh(500);
  await time.advance(1000);
  await says("Remove product from scale");
  expect(printed()).toEqual(["0.43"]);
  // Both readings come before the next redraw.
  scale.weigh(0);
  // The scale is empty too briefly to be drawn, and still has to count as cleared. 0.865 kg is
  // rounded up to 0.87.
  scale.weigh(865);
  await expect.poll(printed).toEqual(["0.43", "0.87"]);

  // A refused print is not tried again and again.
  await time.advance(1000);
  printLabels.mockResolvedValue(false);
  scale.weigh(0);
  scale.weigh(200);
  // The third entry is the refused print itself. The five seconds below would show a retry as a
  // fourth.
  await expect.poll(printed).toHaveLength(3);
  await says("Remove product from scale");
  await time.advance(5000);
  expect(printed()).toHaveLength(3);
});

test("a tray whose label was withdrawn gets none, and the reason stays when the scale waits for the next", async () => {
  // The label is asked for again before it prints. When that fails, nothing may reach the printer.
  fetchLabelDetails.mockRejectedValue(new Error("It was withdrawn"));
  const { scale } = await open({ weight }, true);
  scale.weigh(900);
  await says("Remove product from scale");
  scale.weigh(0);
  await says("Place product on scale");
  scale.weigh(430);
  const reason = "This label has changed. Close it to see how it is now.";
  await says(reason);
  scale.weigh(0);
  await says("Place product on scale");
  await says(reason);
  expect(printed()).toEqual([]);
});

/** The drawn label. It follows the weight after a pause. */
const picture = async () => {
  // Lets that pause pass first. The result is undefined while no picture is drawn.
  await time.advance(1000);
  return page.getByRole("img", { name: "Print Preview Label" }).query()?.querySelector("img")?.src;
};

test("a label that has printed by itself is shown with its weight for as long as that lies there", async () => {
  const { scale } = await open({ weight }, true);
  await expect.poll(picture).toBeTruthy();
  // The picture without a weight, to compare with. The one after the print must be neither this
  // nor missing, and this one has to return once the scale is empty.
  const empty = await picture();
  scale.weigh(0);
  scale.weigh(430);
  await expect.poll(printed).toEqual(["0.43"]);
  await expect.poll(async () => [undefined, empty].includes(await picture())).toBe(false);
  await says("Remove product from scale");
  scale.weigh(0);
  await expect.poll(picture).toBe(empty);
});

const price = {
  type: "Price",
  currency: "$",
  price: 2,
  priceType: "variable",
  unit: "kg",
  weightItemId: "weight",
};

test("in a batch the weight has the price of its own label beside it", async () => {
  // Comes first in the batch and has a price of its own. A total of 1.5 × 2 = $3.00 shows that its
  // 9 is not used.
  const other = { ...labelWith({ price: { type: "Price", currency: "$", price: 9 } }), id: "other" };
  const { scale } = await open({ weight, price }, false, other);
  scale.weigh(1500);
  await expect.element(page.getByRole("img", { name: "total: $3.00" })).toBeVisible();
});

test("the container does not count, whether the label knows its weight or somebody weighs it", async () => {
  // The tare is a formula that gives a text with a decimal comma, and it still has to be read as
  // 120 g.
  const { scale } = await open({
    weight: { ...weight, defaultTareEnable: true, tareValue: '="120,0"', tareUnit: "g" },
    price,
  });
  // 1125 g less 120 g is 1.005 kg, written as 1.01. The total is 1.01 × 2 = $2.02.
  scale.weigh(1125);
  await expect.element(field("Weight")).toHaveValue("1.01");
  await expect.element(page.getByRole("img", { name: "total: $2.02" })).toBeVisible();
  await button("Tare").click();
  scale.weigh(0);
  await says("Place empty container on scale");
  // The recorded 200 g replace the label's 120 g. With the container alone on the scale the net
  // weight is zero, so the field is empty.
  scale.weigh(200);
  await button("Record tare").click();
  await expect.element(field("Weight")).toHaveValue("");
  scale.weigh(1200);
  await expect.element(field("Weight")).toHaveValue("1.00");
  // The label's own tare must not come back here: that would give 1.08 instead of 1.20.
  await button("No tare").click();
  await expect.element(field("Weight")).toHaveValue("1.20");
});

/**
 * The label wants an automatic tare but names no weight for it, which is what brings up the
 * question.
 */
const withoutTare = { ...weight, defaultTareEnable: true, tareValue: "", tareUnit: "g" };

test("a tray that somebody does not want to print without its tare is not printed by itself", async () => {
  const { scale } = await open({ weight: withoutTare }, true);
  scale.weigh(900);
  await says("Remove product from scale");
  scale.weigh(0);
  scale.weigh(400);
  await says("Automatic tare weight missing");
  // Cancelling uses up this tray just as a print would: it has to leave the scale before the next
  // one counts. The question does not come back for that one.
  await button("Cancel").click();
  await says("Remove product from scale");
  scale.weigh(0);
  scale.weigh(500);
  await expect.poll(printed).toEqual(["0.50"]);
});

test("people are asked once whether a container was weighed that should be known", async () => {
  const { scale } = await open({ weight: withoutTare });
  scale.weigh(400);
  await expect.element(field("Weight")).toHaveValue("0.40");
  await button("Print").click();
  await says("Automatic tare weight missing");
  await button("Cancel").click();
  expect(printed()).toEqual([]);
  // The question was already answered with the first press, so this one prints at once.
  await button("Print").click();
  await expect.poll(printed).toEqual(["0.40"]);
});

test("guests see the weight on a second screen, and the price of the label", async () => {
  attached.screens = ["Counter"];
  const { scale } = await open({
    weight: { ...weight, defaultUnit: "oz" },
    price: { ...price, price: 40 },
  });
  // 156 g are 5.50 oz. The price is per kg, so those 5.50 oz are converted back to about 0.156 kg,
  // and times 40 that is $6.24.
  scale.weigh(156);
  const counter = page.getByRole("region", { name: "Counter" });
  await expect.element(counter.getByRole("img", { name: "5.50 oz" })).toBeVisible();
  await expect.element(counter.getByRole("img", { name: "total: $6.24" })).toBeVisible();
  // The price in the print request has to be the one that guests saw on the screen.
  await button("Print").click();
  await expect
    .poll(() => formatPrice(printLabels.mock.lastCall?.[0].renderContext?.getPrice()))
    .toBe("$6.24");
  attached.screens = [];
});
