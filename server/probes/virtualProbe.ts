/*
 * Imitates a Bluetooth thermometer or frying oil tester, both what it shows and what it sends. The
 * condition holds what surrounds the probe, and set passes a change of food or air on to the tip
 * as well, so #measure reads a thermometer from the tip but oil straight from the condition. A
 * timer that talk starts sends the values, and a thermometer can also be read on request. Both
 * ways go through #writeTemperature, which uses up a pressed button.
 */
import { DISPLAY_UNIT, LOCK, SERIAL_NUMBER, TEMPERATURE } from "../../app/bluetooth/probes/models/ids";
import { longUuid } from "../../app/platform/bluetoothLowEnergy/uuids";
import { clock } from "../../app/platform/clock";
import { KITCHEN_AIR, ProbeTip } from "./tip";
import { type DeviceCondition, type DeviceModel, type Services, VirtualDevice } from "./virtualDevice";

export interface ProbeModel extends DeviceModel {
  readonly serial: string;
  readonly measures: "temperature" | "oil";
}

export interface ProbeCondition extends DeviceCondition {
  /** Degrees Celsius of the food, or percent of polar materials in the oil. Null while the probe lies about. */
  readonly surroundings: number | null;
  /** Degrees Celsius of the air, which is colder in a walk-in cooler. */
  readonly air: number;
  /** The values never settle. */
  readonly drifts: boolean;
  readonly isBatteryLow: boolean;
}

const TIME_BETWEEN_VALUES = 500;
const SWAY = { size: 3, period: 9000 };
const JUMP = 10;
const BUTTON_IS_PRESSED = 0x80;

const OIL = { service: longUuid("fe60"), characteristic: longUuid("fe62") };

const bytesOf = (text: string): Uint8Array => Buffer.from(text, "latin1");

/** A thermometer, or a tester for frying oil, that exists only here. */
export class VirtualProbe extends VirtualDevice<ProbeModel, ProbeCondition> {
  #displayUnit = "C";
  #isButtonPressed = false;
  readonly #tip = new ProbeTip();

  constructor(model: ProbeModel) {
    super(model, {
      surroundings: null,
      air: KITCHEN_AIR,
      drifts: false,
      isBatteryLow: false,
      isOutOfReach: false,
    });
  }

  override get display(): string {
    const { surroundings, isBatteryLow } = this.condition;
    if (isBatteryLow) return "Battery";
    if (this.model.measures === "oil") return surroundings === null ? "–" : `${this.#measure().toFixed(1)} %`;
    const celsius = this.#measure();
    // Only the display converts: 20 °C shows as 68.0 °F, while #writeTemperature goes on sending
    // 20.
    const degrees = this.#displayUnit === "F" ? (celsius * 9) / 5 + 32 : celsius;
    return `${degrees.toFixed(1)} °${this.#displayUnit}`;
  }

  override set(changes: Partial<ProbeCondition>): void {
    if (changes.air !== undefined) this.#tip.carryInto(changes.air);
    // A null becomes undefined for the tip, while a change that leaves out the surroundings
    // doesn't move it at all.
    if (changes.surroundings !== undefined) this.#tip.moveInto(changes.surroundings ?? undefined);
    super.set(changes);
  }
  jump(): void {
    this.#tip.jump(JUMP);
  }
  /** Presses the probe's button, which marks the next value. */
  press(): void {
    this.#isButtonPressed = true;
  }

  override get services(): Services {
    if (this.model.measures === "oil") return { [OIL.service]: { [OIL.characteristic]: {} } };
    return {
      [SERIAL_NUMBER.service]: { [SERIAL_NUMBER.characteristic]: { read: () => bytesOf(this.model.serial) } },
      [TEMPERATURE.service]: {
        [TEMPERATURE.characteristic]: { read: () => this.#writeTemperature() },
        [LOCK.characteristic]: {},
        [DISPLAY_UNIT.characteristic]: {
          read: () => bytesOf(this.#displayUnit),
          write: (bytes) => void (this.#displayUnit = Buffer.from(bytes).toString("latin1")),
        },
      },
    };
  }

  protected override talk(): () => void {
    const timer = clock.setInterval(() => this.#tellValue(), TIME_BETWEEN_VALUES);
    return () => clock.clearInterval(timer);
  }

  #measure(): number {
    const { surroundings, drifts } = this.condition;
    // Swings between -3 and 3 in a sine wave. One swing takes 9000, which is 18 values at 500
    // apart.
    const sway = drifts ? SWAY.size * Math.sin((2 * Math.PI * clock.now()) / SWAY.period) : 0;
    return sway + (this.model.measures === "oil" ? (surroundings ?? 0) : this.#tip.read());
  }

  /** Four bytes for the number, one for the button, one for sleep. With a weak battery the probe measures nothing. */
  #writeTemperature(): Uint8Array {
    const bytes = Buffer.alloc(6);
    bytes.writeFloatLE(this.condition.isBatteryLow ? Number.NaN : this.#measure());
    if (this.#isButtonPressed) bytes[4] = BUTTON_IS_PRESSED;
    // Cleared whether the value was read or sent by the timer, so one press marks one value,
    // whichever comes first.
    this.#isButtonPressed = false;
    return bytes;
  }

  #tellValue(): void {
    // A thermometer tells its value at each tick, even without food, whereas the oil tester stays
    // silent until it is in oil.
    if (this.model.measures === "temperature")
      this.tell(TEMPERATURE.service, TEMPERATURE.characteristic, this.#writeTemperature());
    else if (this.condition.surroundings !== null) {
      // Padding to four characters keeps the message equally long up to 99.9: 7.5 gives "TPM=
      // 7.5%" and a weak battery "TPM= LOW%".
      const percent = this.condition.isBatteryLow ? "LOW" : this.#measure().toFixed(1);
      this.tell(OIL.service, OIL.characteristic, bytesOf(`TPM=${percent.padStart(4)}%\r\n`));
    }
  }
}
