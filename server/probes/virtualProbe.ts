import { DISPLAY_UNIT, LOCK, SERIAL_NUMBER, TEMPERATURE } from "../../app/bluetooth/probes/models/ids";
import { longUuid } from "../../app/platform/bluetoothLowEnergy/uuids";
import { clock, type TimerHandle } from "../../app/platform/clock";
import { ProbeTip } from "./tip";

export interface ProbeModel {
  readonly deviceUuid: string;
  /** As it is found by. */
  readonly name: string;
  readonly serial: string;
  readonly measures: "temperature" | "oil";
}

export interface ProbeCondition {
  /** Degrees Celsius of the food, or percent of polar materials in the oil. Null while the probe lies about. */
  readonly surroundings: number | null;
  /** Its values never settle. */
  readonly drifts: boolean;
  readonly isBatteryLow: boolean;
  readonly isOutOfReach: boolean;
}

/** What a probe tells goes here, whatever way leads to it. */
interface ProbeLine {
  tell(service: string, characteristic: string, bytes: Uint8Array): void;
  /** The probe is out of reach. */
  end(): void;
}

interface Characteristic {
  readonly read?: () => Uint8Array;
  readonly write?: (bytes: Uint8Array) => void;
}

const TIME_BETWEEN_VALUES = 500;
const SWAY = { size: 3, period: 9000 };
const JUMP = 10;
const BUTTON_IS_PRESSED = 0x80;

const OIL = { service: longUuid("fe60"), characteristic: longUuid("fe62") };

const bytesOf = (text: string): Uint8Array => Buffer.from(text, "latin1");

/** A thermometer, or a tester for frying oil, that nobody holds. */
export class VirtualProbe {
  #condition: ProbeCondition = {
    surroundings: null,
    drifts: false,
    isBatteryLow: false,
    isOutOfReach: false,
  };
  #displayUnit = "C";
  #isButtonPressed = false;
  #line: ProbeLine | undefined;
  #timer: TimerHandle;
  readonly #tip = new ProbeTip();

  constructor(
    readonly model: ProbeModel,
    private readonly onChange: () => void = () => undefined,
  ) {}

  get condition(): ProbeCondition {
    return this.#condition;
  }
  get isConnected(): boolean {
    return this.#line !== undefined;
  }
  /** What its own display shows. */
  get display(): string {
    const { surroundings, isBatteryLow } = this.#condition;
    if (isBatteryLow) return "Battery";
    if (this.model.measures === "oil") return surroundings === null ? "–" : `${this.#measure().toFixed(1)} %`;
    const celsius = this.#measure();
    const degrees = this.#displayUnit === "F" ? (celsius * 9) / 5 + 32 : celsius;
    return `${degrees.toFixed(1)} °${this.#displayUnit}`;
  }

  set(changes: Partial<ProbeCondition>): void {
    this.#condition = { ...this.#condition, ...changes };
    if (changes.surroundings !== undefined) this.#tip.moveInto(changes.surroundings ?? undefined);
    if (this.#condition.isOutOfReach) this.#line?.end();
    this.onChange();
  }
  jump(): void {
    this.#tip.jump(JUMP);
  }
  /** Marks the next value. */
  press(): void {
    this.#isButtonPressed = true;
  }

  /** By service and characteristic. */
  get services(): Readonly<Record<string, Readonly<Record<string, Characteristic>>>> {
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

  /** It talks with one device at a time. Gives the function that ends it. */
  connect(line: ProbeLine): () => void {
    if (this.#condition.isOutOfReach) throw new Error("The probe is out of reach");
    if (this.#line) throw new Error("The probe is connected to another device");
    this.#line = line;
    this.#timer = clock.setInterval(() => this.#tellValue(), TIME_BETWEEN_VALUES);
    this.onChange();
    return () => {
      if (this.#line !== line) return;
      this.#line = undefined;
      clock.clearInterval(this.#timer);
      this.onChange();
    };
  }

  #measure(): number {
    const { surroundings, drifts } = this.#condition;
    const sway = drifts ? SWAY.size * Math.sin((2 * Math.PI * clock.now()) / SWAY.period) : 0;
    return sway + (this.model.measures === "oil" ? (surroundings ?? 0) : this.#tip.read());
  }

  /** Four bytes for the number, one for the button, one for sleep. A weak battery measures nothing. */
  #writeTemperature(): Uint8Array {
    const bytes = Buffer.alloc(6);
    bytes.writeFloatLE(this.#condition.isBatteryLow ? Number.NaN : this.#measure());
    if (this.#isButtonPressed) bytes[4] = BUTTON_IS_PRESSED;
    this.#isButtonPressed = false;
    return bytes;
  }

  #tellValue(): void {
    if (this.model.measures === "temperature")
      this.#line?.tell(TEMPERATURE.service, TEMPERATURE.characteristic, this.#writeTemperature());
    else if (this.#condition.surroundings !== null) {
      const percent = this.#condition.isBatteryLow ? "LOW" : this.#measure().toFixed(1);
      this.#line?.tell(OIL.service, OIL.characteristic, bytesOf(`TPM=${percent.padStart(4)}%\r\n`));
    }
  }
}
