import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { device } from "../platform/device";
import { deferred } from "../testing/deferred";
import { emptyPlace } from "../testing/place";
import { FindDevices } from "./FindDevices";

const browser = vi.hoisted(() => ({
  usb: undefined as (() => Promise<boolean | "REFUSED">) | undefined,
  bluetooth: undefined as ((kind: string) => Promise<boolean>) | undefined,
}));
vi.mock("../platform/usb", () => ({
  usb: {
    get choose() {
      return browser.usb;
    },
  },
}));
vi.mock("../platform/bluetoothLowEnergy", () => ({
  bluetoothLowEnergy: {
    get choose() {
      return browser.bluetooth;
    },
  },
}));

const root = emptyPlace();
const button = page.getByRole("button", { name: "Find devices" });
const onChosen = vi.fn<() => void>();
beforeEach(() => onChosen.mockReset());

it("opens the browser's dialog for the device that is looked for", async () => {
  browser.usb = vi.fn<() => Promise<boolean>>().mockResolvedValue(true);
  browser.bluetooth = vi.fn<(kind: string) => Promise<boolean>>().mockResolvedValue(false);
  root.render(<FindDevices kind="printer" onChosen={onChosen} />);
  await button.click();
  await page.getByText("USB").click();
  await expect.poll(() => onChosen.mock.calls.length).toBe(1);
  await button.click();
  await page.getByText("Bluetooth").click();
  expect(browser.bluetooth).toHaveBeenCalledExactlyOnceWith("printer");

  root.render(<FindDevices kind="probe" onChosen={onChosen} />);
  await button.click();
  expect(browser.bluetooth).toHaveBeenLastCalledWith("probe");
  expect(onChosen).toHaveBeenCalledOnce();
});

it("says that the computer keeps a printer from the browser, until somebody tries again", async () => {
  const attempts = [1, 2, 3].map(() => deferred<boolean | "REFUSED">());
  const [first, second, third] = attempts;
  const started = attempts.values();
  browser.usb = () => started.next().value?.promise ?? expect.fail("Nobody has pressed so often");
  browser.bluetooth = undefined;
  const alert = page.getByRole("alert");
  root.render(<FindDevices kind="printer" onChosen={onChosen} />);
  await button.click();
  first?.resolve("REFUSED");
  await expect.element(alert).toHaveTextContent("This computer doesn't let the browser use this printer.");
  expect(onChosen).not.toHaveBeenCalled();
  await button.click();
  await expect.element(alert).not.toBeInTheDocument();
  await button.click();
  third?.resolve(true);
  await expect.poll(() => onChosen.mock.calls.length).toBe(1);
  // An answer to an earlier attempt comes late.
  second?.resolve("REFUSED");
  await button.hover();
  expect(alert.query()).toBeNull();
});

it.each([
  ["web", 1],
  ["android", 0],
] as const)("has no button where no dialog is, and a browser says so (%s)", async (platform, notes) => {
  browser.usb = undefined;
  browser.bluetooth = undefined;
  vi.spyOn(device, "info", "get").mockReturnValue({ ...device.info, platform });
  root.render(
    <>
      <FindDevices kind="printer" />
      <p>Nothing else</p>
    </>,
  );
  await expect.element(page.getByText("Nothing else")).toBeVisible();
  expect(button.query()).toBeNull();
  expect(page.getByText(/can't find new printers/).elements()).toHaveLength(notes);
});
