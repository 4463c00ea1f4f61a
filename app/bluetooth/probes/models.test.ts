/*
 * Checks the models of probes, from the parsing of single values to whole connections. The parsers
 * are called directly. For the rest, connect adds a fake device to the shared test platform, opens
 * a store, chooses the probe and moves a driven clock until the set-up has run. A test then sends
 * notices with tell, and looks at the store's selectors or at the bytes that were written. Each
 * device has the id "probe", so every test that adds one removes it at its end.
 */
import { expect, test } from "vitest";
import { str2Hex } from "../../peripherals/hexText";
import { testBluetoothLowEnergy } from "../../platform/bluetoothLowEnergy/index.node";
import { driveClock } from "../../testing/clock";
import { openProbeStore } from "../../testing/probe.node";
import {
  chooseProbe,
  recordProbeTemperature,
  startProbeManager,
  updateProbeManualSelect,
  updateTemperatureType,
} from "../state/probeActions";
import {
  connectAttemptFlagSelector,
  currentTempSelector,
  currentTPMSelector,
  getProbeValueForInteraction,
  selectCurrentProbe,
} from "../state/probeSelectors";
import { getDeviceConfigForName } from "./models";
import { parseTemperature } from "./models/ca";
import { BUTTON, DISPLAY_UNIT, FLAG, LOCK, OIL, RAW, SERIAL_NUMBER, TEMPERATURE } from "./models/ids";
import { parseTPMValue } from "./models/pbTpm";

const time = driveClock();
const bytesOf = (hex: string) => Buffer.from(hex, "hex");
/**
 * 21.5 as a float of four bytes, the lowest byte first.
 */
const CELSIUS_21 = "0000ac41";

// The fifth byte holds the button and the sixth the sleep, each in its highest bit: 8000 adds the
// S, 0080 gives "sleeping". Four bytes alone are still a temperature, three are not.
test.each([
  [`${CELSIUS_21}0000`, "21.5°C"],
  ["000090c10000", "-18.0°C"],
  [`${CELSIUS_21}8000`, "21.5°CS"],
  [`${CELSIUS_21}0080`, "sleeping"],
  [CELSIUS_21, "21.5°C"],
  ["0000ac", undefined],
  ["", undefined],
])("a temperature in six bytes: %s", (value, reading) => expect(parseTemperature(value)).toBe(reading));

// Text in the tester's form but without a number gives NaN, while text without "TPM=" gives
// undefined. The comparison with toBe treats NaN as equal to itself.
test.each([
  ["TPM=12.5%\r\n", 12.5],
  ["TPM= 9.0%\r\n", 9],
  ["TPM= LOW%\r\n", Number.NaN],
  ["12.5%", undefined],
  ["", undefined],
])("what an oil tester writes: %j", (text, percent) => expect(parseTPMValue(str2Hex(text))).toBe(percent));

// The second name holds two models, and CA-Probe wins because it stands earlier in the list, not
// earlier in the name. Upper and lower case matter.
test("a name belongs to the first model that it holds", () => {
  expect(getDeviceConfigForName("TP-IR-Probe 12")?.info.name).toBe("TP-IR-Probe");
  expect(getDeviceConfigForName("DT-Probe CA-Probe")?.info.name).toBe("CA-Probe");
  expect([getDeviceConfigForName("ca-probe"), getDeviceConfigForName(null)]).toEqual([undefined, undefined]);
});

/** Connects a probe of this model, which keeps what is written to it. It may hide some of its values. */
async function connect(name: string, hidden: readonly (typeof RAW)[] = []) {
  // The last bytes written to each characteristic, as hexadecimal text. Reads come from "kept", so
  // a write doesn't change what a later read gives.
  const written: Record<string, string> = {};
  const kept: Record<string, string> = {
    [DISPLAY_UNIT.characteristic]: "0042",
    [TEMPERATURE.characteristic]: CELSIUS_21,
  };
  const store = openProbeStore();
  // Compares the objects themselves, so tests have to pass the constants from ids and not copies
  // of them.
  const isShown = (place: typeof RAW) => !hidden.includes(place);
  const places = [TEMPERATURE, BUTTON, DISPLAY_UNIT, LOCK, FLAG, OIL, RAW];
  const characteristics = places.filter(isShown).map(({ characteristic }) => [
    characteristic,
    {
      read: () => bytesOf(kept[characteristic] ?? ""),
      write: (bytes: Uint8Array) => void (written[characteristic] = Buffer.from(bytes).toString("hex")),
    },
  ]);
  // The service of the serial number is there even if the number is hidden. It is then empty.
  const device = testBluetoothLowEnergy.add("probe", {
    name,
    services: {
      [TEMPERATURE.service]: Object.fromEntries(characteristics),
      [SERIAL_NUMBER.service]: isShown(SERIAL_NUMBER)
        ? { [SERIAL_NUMBER.characteristic]: { read: () => Buffer.from("77") } }
        : {},
    },
  });
  store.dispatch(startProbeManager());
  store.dispatch(updateProbeManualSelect(true));
  store.dispatch(chooseProbe({ deviceUuid: "probe", device: getDeviceConfigForName(name) }));
  // This second is enough for the set-up, also for one whose tries all fail.
  await time.advance(1000);
  // Moving the clock by nothing lets waiting work finish, so that the effect of a notice can be
  // checked at once.
  const tell = async ({ service, characteristic }: typeof RAW, bytes: Buffer) => {
    device.notify(service, characteristic, bytes);
    await time.advance(0);
  };
  return { store, written, tell, device };
}

// 70.7°F is (70.7 - 32) / 1.8 = 21.5°C. In the bytes of BD-Probe, 1a is 26 and 30383135 is the
// text 0815. The meaningless value that follows must leave both results as they were.
test.each([
  ["DT-Probe", "1,70.7,x,F,0815", "nothing", "21.5°C"],
  ["DT-Probe", "1,21.5,C,x,0815", "nothing", "21.5°C"],
  ["BD-Probe", bytesOf("01001a0030383135"), "", "26°C"],
])("%s tells temperature and serial number in one value", async (name, value, meaningless, reading) => {
  const { store, tell, device } = await connect(name);
  await tell(RAW, Buffer.from(value));
  await tell(RAW, Buffer.from(meaningless));
  expect(currentTempSelector(store.state)).toBe(reading);
  expect(getProbeValueForInteraction(store.state, "SERIAL")).toBe(str2Hex("0815"));
  device.remove();
});

test.each([
  ["CA-Probe", TEMPERATURE],
  ["TT-Probe", TEMPERATURE],
  ["RT-Probe", TEMPERATURE],
  ["FL-Oil-Probe", FLAG],
])(
  "%s measures without its serial number, button, lock and display, but not without a value",
  async (name, value) => {
    // The flag for connecting has to be down after a failure too. Success shows in the current
    // probe, which a failed try never stores.
    const isSetUp = async (...hidden: readonly (typeof RAW)[]) => {
      const { store, device } = await connect(name, hidden);
      const { deviceUuid } = selectCurrentProbe(store.state);
      expect(connectAttemptFlagSelector(store.state)).toBe(false);
      store.leavePage();
      device.remove();
      return deviceUuid === "probe";
    };
    expect(await isSetUp(SERIAL_NUMBER, BUTTON, LOCK, DISPLAY_UNIT)).toBe(true);
    expect(await isSetUp(value)).toBe(false);
  },
);

test("the button of a probe marks its last value, and is let go", async () => {
  const { store, written, tell, device } = await connect("TK-Probe");
  await tell(BUTTON, bytesOf("0100"));
  // Without a temperature there is nothing to mark, yet the button is still reset with 0000.
  expect([currentTempSelector(store.state), written[BUTTON.characteristic]]).toEqual([null, "0000"]);
  await tell(TEMPERATURE, bytesOf(CELSIUS_21));
  await tell(BUTTON, bytesOf("0100"));
  // The second press replaces the mark of the first, so the value doesn't end in SS.
  await tell(BUTTON, bytesOf("0100"));
  expect(currentTempSelector(store.state)).toBe("21.5°CS");
  device.remove();
});

test("a probe's own display follows the unit, also after one that was lost while it was asked", async () => {
  const { store, written, device } = await connect("BT-Probe");
  store.dispatch(updateTemperatureType("CELSIUS"));
  await time.advance(0);
  // The display's value 0042 fits Celsius already, so nothing is written. For Fahrenheit its first
  // byte becomes 01, which gives 0142 below.
  expect(written).toEqual({});
  store.dispatch(updateTemperatureType("FAHRENHEIT"));
  device.loseConnection();
  await time.advance(0);
  expect(written).toEqual({});
  store.dispatch(chooseProbe({ deviceUuid: "probe", device: getDeviceConfigForName("BT-Probe") }));
  await time.advance(1000);
  store.dispatch(updateTemperatureType("FAHRENHEIT"));
  await time.advance(0);
  expect(written[DISPLAY_UNIT.characteristic]).toBe("0142");
  device.remove();
});

test("a probe that tells nothing by itself is asked every three seconds", async () => {
  const { store, device } = await connect("RT-Probe");
  expect(currentTempSelector(store.state)).toBeNull();
  // The test sends no notice, so the value can come only from asking.
  await time.advance(3000);
  expect(currentTempSelector(store.state)).toBe("21.5°C");
  device.remove();
});

test("an oil probe that knows when it is done records by itself", async () => {
  const { store, tell, device } = await connect("FL-Oil-Probe");
  await tell(FLAG, bytesOf("01"));
  await tell(OIL, Buffer.from("17.5"));
  // While the flag is at 01, a value is kept but not recorded. The change to 02 records the last
  // one.
  expect(store.actions.some(recordProbeTemperature.match)).toBe(false);
  await tell(FLAG, bytesOf("02"));
  expect(store.actions.find(recordProbeTemperature.match)?.payload.temperature).toBe(17.5);
  expect(currentTPMSelector(store.state)).toBe(17.5);
  device.remove();
});

// CA-Probe tells its sleep in the highest bit of the sixth byte, BD-Probe by a second digit that
// isn't 1.
test.each([
  ["CA-Probe", TEMPERATURE, `${CELSIUS_21}0080`],
  ["BD-Probe", RAW, "00001a0030383135"],
])("%s is let go when it falls asleep", async (name, place, asleep) => {
  const { store, tell, device } = await connect(name);
  expect(selectCurrentProbe(store.state).deviceUuid).toBe("probe");
  await tell(place, bytesOf(asleep));
  expect(selectCurrentProbe(store.state).deviceUuid).toBeUndefined();
  device.remove();
});
