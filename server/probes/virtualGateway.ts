/*
 * Plays a sensor gateway that is set up over Bluetooth. Writes first gather the settings, then a
 * command uses them to try the network or to start work. Settings and commands pass through one
 * method, which applies the troubles chosen on the device's page before anything is carried out. A
 * failed command throws to its writer, and a failed attempt at the network also leaves its reason
 * to be read from the command's characteristic.
 */
import {
  APPLY_CHARACTERISTIC_UUID,
  CONNECT_KEVRA_CHARACTERISTIC_UUID,
  CONNECT_WIFI_CHARACTERISTIC_UUID,
  DOMAIN_CHARACTERISTIC_UUID,
  PASSWORD_CHARACTERISTIC_UUID,
  SENSOR_HUB_ADVERTISEMENT_UUID,
  SENSOR_HUB_SERVICE_UUID,
  SERIAL_NUMBER_CHARACTERISTIC_UUID,
  SSID_CHARACTERISTIC_UUID,
  TOKEN_CHARACTERISTIC_UUID,
  WIFI_CHARACTERISTIC_UUID,
} from "../../app/core/equipment";
import type { BleAdvertisement } from "../../app/platform/bluetoothLowEnergy/types";
import { longUuid } from "../../app/platform/bluetoothLowEnergy/uuids";
import { type DeviceCondition, type DeviceModel, type Services, VirtualDevice } from "./virtualDevice";

export interface GatewayModel extends DeviceModel {
  /** Six pairs of hexadecimal digits. */
  readonly macAddress: string;
  /** Older gateways have none. They try their network only with the last command. */
  readonly serial?: string;
}

interface GatewayCondition extends DeviceCondition {
  readonly refusesWrites: boolean;
  /** The connection ends at the next write. */
  readonly dropsLink: boolean;
  /** The gateway hears everything and never answers. */
  readonly isSilent: boolean;
}

interface Network {
  readonly password: string;
  readonly supported: boolean;
  /** The network doesn't show up in the list: people have to know its name. */
  readonly isHidden?: boolean;
}

/** The networks that a gateway can receive. */
export const NETWORKS: Readonly<Record<string, Network>> = {
  "Café Harbor": { password: "crème brûlée", supported: true },
  "Harbor Guests": { password: "", supported: true },
  "Harbor 5 GHz": { password: "kitchen", supported: false },
  Storeroom: { password: "onions", supported: true, isHidden: true },
};

/** Bytes of each piece in which the list of networks comes. Pieces may end inside a letter. */
const BYTES_OF_PIECE = 20;
const SERVICE_DATA = longUuid("6161");

const bytesOf = (text: string): Uint8Array => Buffer.from(text);

/**
 * Each field is absent until it is written. The values outlast a connection, so a later one can go
 * on with them.
 */
interface Settings {
  readonly domain?: string;
  readonly ssid?: string;
  readonly password?: string;
  readonly token?: string;
}

/** A sensor gateway that exists only here. */
export class VirtualGateway extends VirtualDevice<GatewayModel, GatewayCondition> {
  override readonly advertisement: BleAdvertisement;
  #settings: Settings = {};
  /** Why the last command has failed. */
  #problem = "";
  #isAtWork = false;

  constructor(model: GatewayModel) {
    super(model, { refusesWrites: false, dropsLink: false, isSilent: false, isOutOfReach: false });
    // The address goes into the service data without colons and in small letters: "0A:1B" becomes
    // "0a1b".
    const address = model.macAddress.replaceAll(":", "").toLowerCase();
    this.advertisement = {
      serviceUUIDs: [SENSOR_HUB_ADVERTISEMENT_UUID],
      serviceData: { [SERVICE_DATA]: `010203${address}00` },
    };
  }

  get settings(): Settings {
    return this.#settings;
  }
  override get display(): string {
    return this.#isAtWork ? `At work in “${this.#settings.ssid}”` : "Not set up";
  }

  /**
   * Built anew at each access. That loses nothing, because the state lives in the private fields.
   */
  override get services(): Services {
    const setting = (name: keyof Settings) => ({
      write: (bytes: Uint8Array) =>
        this.#receive(() => {
          // Each write replaces the whole value, so a text has to come in one piece.
          this.#settings = { ...this.#settings, [name]: Buffer.from(bytes).toString() };
        }),
    });
    // What is written to a command doesn't matter, only that something is. Reading gives the last
    // problem as JSON with a zero byte at its end, and an empty message if there was none.
    const command = (carryOut: () => void) => ({
      read: () => bytesOf(`${JSON.stringify({ message: this.#problem })}\0`),
      write: () => this.#receive(carryOut),
    });
    const ofKind = this.model.serial
      ? {
          [SERIAL_NUMBER_CHARACTERISTIC_UUID]: { read: () => bytesOf(this.model.serial ?? "") },
          [CONNECT_WIFI_CHARACTERISTIC_UUID]: command(() => this.#join()),
          [CONNECT_KEVRA_CHARACTERISTIC_UUID]: command(() => this.#start()),
        }
      : {
          [TOKEN_CHARACTERISTIC_UUID]: setting("token"),
          [APPLY_CHARACTERISTIC_UUID]: command(() => {
            // Throws when the network fails, so the gateway doesn't start then.
            this.#join();
            this.#start();
          }),
        };
    return {
      [SENSOR_HUB_SERVICE_UUID]: {
        [DOMAIN_CHARACTERISTIC_UUID]: setting("domain"),
        [SSID_CHARACTERISTIC_UUID]: setting("ssid"),
        [PASSWORD_CHARACTERISTIC_UUID]: setting("password"),
        [WIFI_CHARACTERISTIC_UUID]: { subscribe: () => this.#tellNetworks() },
        ...ofKind,
      },
    };
  }

  /**
   * The order matters. A dropped link ends before the write fails, so the page hears of the end
   * first. Silence comes before refusal: the promise never settles, and the writer waits without
   * an error. If carryOut throws, no change is told.
   */
  #receive(carryOut: () => void): void | Promise<void> {
    const { refusesWrites, dropsLink, isSilent } = this.condition;
    if (dropsLink) this.endConnection();
    if (isSilent) return new Promise(() => {});
    if (refusesWrites || dropsLink) throw new Error("The gateway refuses");
    carryOut();
    this.tellChange();
  }

  #join(): void {
    const { ssid = "", password = "" } = this.#settings;
    const network = NETWORKS[ssid];
    // Success empties the problem, which clears an earlier failure. "Storeroom" with "onion" gives
    // "Wrong password"; "Harbor Guests" passes even if no password was ever written, since a
    // missing one counts as empty.
    this.#problem = !network ? "No such network" : network.password === password ? "" : "Wrong password";
    if (this.#problem) throw new Error(this.#problem);
  }

  #start(): void {
    // The domain must be a complete URL. A bare host name without a scheme fails, as does a
    // missing domain.
    if (!URL.canParse(this.#settings.domain ?? "")) throw new Error("It knows no server");
    this.#isAtWork = true;
  }

  #tellNetworks(): void {
    if (this.condition.isSilent) return;
    const seen = Object.entries(NETWORKS).filter(([, { isHidden }]) => !isHidden);
    const list = Object.fromEntries(seen.map(([name, { supported }]) => [name, { supported }]));
    // The pieces carry no count, so the zero byte tells the receiver where the list ends. Cutting
    // bytes instead of text keeps to the size even where "é" takes two: the three visible networks
    // make 106 bytes, sent as five pieces of 20 and one of 6.
    const bytes = bytesOf(`${JSON.stringify(list)}\0`);
    for (let at = 0; at < bytes.length; at += BYTES_OF_PIECE)
      this.tell(SENSOR_HUB_SERVICE_UUID, WIFI_CHARACTERISTIC_UUID, bytes.subarray(at, at + BYTES_OF_PIECE));
  }
}
