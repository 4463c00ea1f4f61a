import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { darkTheme, lightTheme, PromisePortal } from "../../components";
import type { PortalResult } from "../../components/portal/host";
import { network } from "../../platform/network";
import { type OwnPorts, sockets } from "../../platform/sockets";
import { stopClock } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { drawScreen, type TestScreen } from "../../testing/screen";
import { PrinterNetworkTestScreen } from "./PrinterNetworkTestScreen";

const button = (name: string) => page.getByRole("button", { name, exact: true });
const heading = (name: string) => page.getByRole("heading", { name });
const next = () => button("Next").click();

let screen: TestScreen;
let closed: Promise<PortalResult>;
/**
 * The promise is kept and not awaited, because it settles when the dialog closes, which a test
 * does later on.
 */
const open = () => void (closed = PromisePortal.showPortalAsync(PrinterNetworkTestScreen));

/** The ports that are open, and whom this device has asked. */
let ports: string[];
let asked: string[];

/** A device in a network where TCP gets through and UDP does not. */
const joinNetwork = (changes: Partial<OwnPorts> = {}) => {
  // Notes the port as open at once and gives the function that strikes it off again, so the list
  // shows what is open at any moment.
  const openPort = (name: string) => {
    ports.push(name);
    return () => void ports.splice(ports.indexOf(name), 1);
  };
  // Sending does nothing and no message is ever handed back, which makes the client's UDP question
  // run into its time limit.
  const ownPorts: OwnPorts = {
    listen: async ({ address, port }) => openPort(`TCP ${address}:${port}`),
    bindUdp: async ({ address, port }) => ({
      send: async () => {},
      close: openPort(`UDP ${address}:${port}`),
    }),
    ...changes,
  };
  Object.assign(sockets, { ownPorts });
  // restoreAllMocks undoes spies but not a plain assignment, so the ports have to be taken away
  // again here.
  onTestFinished(() => void Object.assign(sockets, { ownPorts: null }));
  vi.spyOn(sockets, "isAvailable").mockResolvedValue(true);
  vi.spyOn(network, "ipAddress").mockResolvedValue("192.168.20.7");
  vi.spyOn(sockets, "connect").mockImplementation(({ address }, { onBytes }) => ({
    opened: Promise.resolve(),
    // One byte is enough: the client counts any bytes that arrive as an answer, whatever they say.
    async write() {
      asked.push(address);
      onBytes(new Uint8Array(1));
    },
    end: () => {},
    cut: () => {},
  }));
};

const expectNoFlaws = async () => {
  for (const theme of [darkTheme, lightTheme]) {
    screen.show(theme);
    expect(await findFlaws(document.body)).toEqual([]);
  }
};

beforeEach(() => {
  // New lists for each test, as the helpers add to whatever these variables hold at the time.
  [ports, asked] = [[], []];
  screen = drawScreen(null);
  return () => void vi.restoreAllMocks();
});

test("a browser says that it can't, and why", async () => {
  open();
  await expect.element(heading("A browser can't run this test")).toBeVisible();
  await expect.element(page.getByText(/Browsers have no way/)).toBeVisible();
  await button("Close").click();
  // Closing counts as completing the dialog, not as cancelling it.
  expect(await closed).toEqual({ cancelled: false });
});

test("the client types the address, and learns which way is closed", async () => {
  joinNetwork();
  open();
  await expect.element(heading("Are you a host or a client?")).toBeVisible();
  await expectNoFlaws();
  // No role was picked, so this also shows that the client is chosen from the start.
  await next();
  await expect.element(heading("Scan or Enter Code")).toBeVisible();
  await next();
  await next();
  await expect.element(page.getByText("Type the address that the host shows.")).toBeVisible();
  await expectNoFlaws();
  // The space in front and the comma are typing slips. The address that is asked further down has
  // neither.
  await page.getByRole("textbox").fill(" 192,168.20.9");
  // The clock stops before the test starts, so that the client's time limits hang on it and ten
  // seconds pass at once.
  const time = stopClock();
  await next();
  await expect.element(heading("Conducting Tests")).toBeVisible();
  await time.advance(9000);
  await expect.element(heading("Conducting Tests")).toBeVisible();
  // Together with the 9000 before, this makes the 10,000 ms of a whole run. The answer over TCP
  // came at once and did not shorten it.
  await time.advance(1000);
  await expect.element(heading("UDP is closed")).toBeVisible();
  await expect.element(page.getByText("TCP: open")).toBeVisible();
  // The empty list shows that the client gave back its UDP port after waiting in vain.
  expect([asked, ports]).toEqual([["192.168.20.9"], []]);
  await expectNoFlaws();
  await button("Close").click();
  await closed;
});

test("the client scans the host's code, which is taken as it is", async () => {
  joinNetwork();
  open();
  await page.getByRole("radio", { name: "Client" }).click();
  await next();
  await page.getByRole("radio", { name: "Scan Code" }).click();
  await next();
  // A scanned text that is no address is still tried unchanged. It has to come through the path of
  // the step, where it is encoded, in one piece.
  await expect.poll(() => asked).toEqual(["KEVRA-DEMO-CODE"]);
  await expect.element(heading("Conducting Tests")).toBeVisible();
});

test("the host shows where it is, and answers until it is left", async () => {
  joinNetwork();
  open();
  await page.getByRole("radio", { name: "Host" }).click();
  await next();
  await expect.element(page.getByText("IP Address: 192.168.20.7")).toBeVisible();
  await expect.element(page.getByRole("img", { name: "QR code" })).toBeVisible();
  // The ports open after the address has been found, hence the poll. TCP comes first because the
  // host starts it first.
  await expect.poll(() => ports).toEqual(["TCP 192.168.20.7:6101", "UDP 192.168.20.7:4201"]);
  await expectNoFlaws();
  await button("Back").click();
  await expect.element(heading("Are you a host or a client?")).toBeVisible();
  // Leaving the step has to free both ports, or this device could not become the client
  // afterwards.
  await expect.poll(() => ports).toEqual([]);
});

test("a host whose port is taken says so", async () => {
  // UDP still opens here: one port that fails is enough to rule the device out as host.
  joinNetwork({ listen: () => Promise.reject(new Error("EADDRINUSE")) });
  open();
  await page.getByRole("radio", { name: "Host" }).click();
  await next();
  await expect.element(heading("This device can't be the host")).toBeVisible();
});
