import { StringDecoder } from "node:string_decoder";
import { crc16ccitt } from "../../app/peripherals/zebra/crc16";
import { clock, type TimerHandle } from "../../app/platform/clock";
import { hostIdent, hostStatus, queryAnswer, searchAnswer, uptimeAnswer } from "./answers";
import { type Command, CommandReader, Ignored, Mistake, SETTINGS } from "./commands";
import { type Copy, LabelFormat, type Paper, type PrintedLabel } from "./labelFormat";
import { changeSettings, COMMANDS_OF_NAMES, FORGOTTEN_SETTINGS, type LabelSettings } from "./labelSettings";
import { HEALTHY, type PrinterCondition, type PrinterModel } from "./model";
import { readPng } from "./readPng";
import { factorySettings } from "./settings";

/** Receives a printer's answers, over any kind of connection. */
export interface PrinterLine {
  answer(text: string): void;
  /** The printer has ended the line. */
  end(): void;
}

/** A connection to a printer, seen from the side that sends commands. */
export interface Conversation {
  receive(bytes: Uint8Array): void;
  /** The other side has ended the line. */
  close(): void;
}

interface OpenConversation {
  readonly line: PrinterLine;
  readonly reader: CommandReader;
  readonly decoder: StringDecoder;
  /** The label that is being received. One with a mistake in it will not be printed. */
  label?: LabelFormat | "spoilt" | undefined;
}

const NO_ADDRESS = "0.0.0.0";

/** Milliseconds that a restart takes. A real printer needs longer. */
const TIME_TO_START = 5000;

/**
 * A label printer that exists only here. It takes what a real one takes, shows what it prints, and names what it does
 * not understand, which a real one passes over in silence.
 */
export class VirtualPrinter {
  readonly labels: PrintedLabel[] = [];
  readonly mistakes: string[] = [];
  settings: Map<string, string>;

  #condition = HEALTHY;
  #labelSettings: LabelSettings;
  /** Set while the printer restarts. */
  #start: TimerHandle;
  /** When it was switched on. */
  #startTime = clock.now();
  /** Bytes still to come before all lines are cut. */
  #untilCut = Infinity;
  /** Each label with its copies that are left. */
  readonly #waiting: Copy[][] = [];
  readonly #memory = new Map<string, Buffer>();
  readonly #conversations = new Set<OpenConversation>();

  constructor(
    readonly model: PrinterModel,
    private readonly onChange: () => void = () => undefined,
  ) {
    this.settings = factorySettings(model);
    this.#labelSettings = this.#readSettings();
  }

  get condition(): PrinterCondition {
    return { ...this.#condition, isSilent: this.#condition.isSilent || this.#start !== undefined };
  }

  set(changes: Partial<PrinterCondition>): void {
    if (changes.isSilent) this.#forget();
    if (this.#condition.isSilent) this.#startTime = clock.now();
    this.#condition = { ...this.#condition, ...changes };
    this.#print();
    this.onChange();
  }

  /** Labels that the printer holds until it can print again. */
  get waiting(): number {
    return this.#waiting.flat().length;
  }

  get isAboutToLoseLine(): boolean {
    return this.#untilCut < Infinity;
  }

  /** Cuts all lines once so many more bytes have come. */
  cutAfter(bytes: number): void {
    this.#untilCut = bytes;
  }

  /** Whether somebody who knows the printer's address can reach it at this port. */
  isReachableAt(port: number): boolean {
    const ports = ["ip.port", "ip.port_alternate"].map((name) => Number(this.settings.get(name)));
    const isInNetwork = this.settings.get("wlan.ip.addr") !== NO_ADDRESS;
    return isInNetwork && !this.condition.isSilent && ports.includes(port);
  }

  /** The printer's answer to a search in the network. */
  answerSearch(packet: Buffer): Buffer | undefined {
    return this.isReachableAt(Number(this.settings.get("ip.port")))
      ? searchAnswer(packet, this.model, this.#firmware)
      : undefined;
  }

  converse(line: PrinterLine): Conversation {
    const conversation: OpenConversation = {
      line,
      reader: new CommandReader(),
      decoder: new StringDecoder("utf8"),
    };
    this.#conversations.add(conversation);
    return {
      receive: (bytes) => this.#receive(conversation, Buffer.from(bytes)),
      close: () => void this.#conversations.delete(conversation),
    };
  }

  /** Without power, the labels that it has not printed are gone. */
  #forget(): void {
    this.#startTime = clock.now();
    this.#waiting.length = 0;
    this.#memory.clear();
    this.#labelSettings = this.#readSettings();
    this.#condition = { ...this.#condition, isPaused: false };
  }

  /** Switches the printer off and on again. */
  restart(): void {
    clock.clearTimeout(this.#start);
    this.#start = undefined;
    this.#forget();
    const address = this.settings.get("wlan.essid") ? this.model.address : NO_ADDRESS;
    this.settings.set("wlan.ip.addr", address);
    this.#cut();
  }

  /** Restarts like a real printer, which is silent for a while. */
  restartSlowly(): void {
    this.restart();
    this.#start = clock.setTimeout(() => {
      this.#start = undefined;
      this.onChange();
    }, TIME_TO_START);
  }

  get #firmware(): string {
    return this.settings.get("appl.name") ?? "";
  }

  get #paper(): Paper {
    const { dpi, paper } = this.model;
    return { width: Math.floor(paper.width * dpi), height: paper.height && Math.floor(paper.height * dpi) };
  }

  /** The settings at switching on, which hold until a label changes them. */
  #readSettings(): LabelSettings {
    return Object.entries(COMMANDS_OF_NAMES).reduce(
      (settings, [name, code]) =>
        changeSettings(settings, { code, parameters: this.settings.get(name) ?? "" }),
      FORGOTTEN_SETTINGS,
    );
  }

  #changeLabelSettings(command: Command): void {
    const settings = changeSettings(this.#labelSettings, command);
    if (settings.cuts && !this.model.hasCutter) throw new Ignored("There is no cutter");
    this.#labelSettings = settings;
  }

  #queue(copies: readonly Copy[]): void {
    if (copies.length > 0 && this.model.paper.height && this.#labelSettings.ignoresGaps)
      this.mistakes.push("The printer does not look where its labels begin");
    if (copies.length > 0) this.#waiting.push([...copies]);
  }

  #cut(): void {
    const lines = [...this.#conversations].map(({ line }) => line);
    this.#conversations.clear();
    for (const line of lines) line.end();
  }

  #receive(conversation: OpenConversation, bytes: Buffer): void {
    const arrived = bytes.subarray(0, Math.min(bytes.length, this.#untilCut));
    this.#untilCut -= arrived.length;
    if (!this.condition.isSilent) {
      for (const command of conversation.reader.read(conversation.decoder.write(arrived))) {
        // The last command may have been a restart, which ends the conversation.
        if (!this.#conversations.has(conversation)) break;
        this.#obey(conversation, command);
      }
      this.#print();
      this.onChange();
    }
    if (this.#untilCut > 0) return;
    this.#untilCut = Infinity;
    this.#cut();
  }

  #obey(conversation: OpenConversation, command: Command | Mistake): void {
    try {
      if (command instanceof Mistake) throw command;
      this.#control(conversation, command);
    } catch (error) {
      if (conversation.label && !(error instanceof Ignored)) conversation.label = "spoilt";
      this.mistakes.push(error instanceof Error ? error.message : String(error));
    }
  }

  #control(conversation: OpenConversation, command: Command): void {
    const { line, label } = conversation;
    const { code, parameters } = command;
    switch (code) {
      case "HS":
        return line.answer(this.#hostStatus());
      case "HI":
        return line.answer(hostIdent(this.model, this.#firmware));
      case "HQ":
        return line.answer(queryAnswer(parameters, this.model, this.#condition));
      case "PP":
      case "PS":
        return this.set({ isPaused: code === "PP" });
      case "JA":
        this.#waiting.length = 0;
        return undefined;
      case "JR":
        return this.restartSlowly();
      case "DY":
        return this.#store(parameters);
      case SETTINGS:
        return this.#changeSettings(line, parameters);
      case "XA":
        if (label) throw new Mistake("A label begins before the last one has ended");
        conversation.label = new LabelFormat(this.#paper, this.#memory);
        return undefined;
      case "XZ":
        conversation.label = undefined;
        if (!label) throw new Mistake("A label ends that has not begun");
        if (label !== "spoilt") this.#queue(label.finish(this.#labelSettings));
        return undefined;
      case "JC":
      case "SD":
      case "TA":
        return undefined;
      default:
        if (!label) throw new Mistake(`"^${code}" stands outside of a label`);
        this.#changeLabelSettings(command);
        if (label === "spoilt") return undefined;
        if (code === "JU") this.#reset(parameters);
        else if (code === "WS") this.settings.set("wlan.essid", parameters.split(",")[0] ?? "");
        else label.take(command, this.#labelSettings);
    }
  }

  #hostStatus(): string {
    return hostStatus(this.#condition, {
      labelLength: this.#paper.height ?? 0,
      copiesLeft: this.#waiting[0]?.length ?? 0,
      formatsWaiting: Math.max(this.#waiting.length - 1, 0),
      isReceiving: [...this.#conversations].some(({ label }) => label !== undefined),
    });
  }

  /** Takes a picture into the printer's memory, if it arrived undamaged. */
  #store(parameters: string): void {
    const [name = "", , , length, , data = ""] = parameters.split(",");
    const [, , text = "", check = ""] = data.split(":");
    const png = Buffer.from(text, "base64");
    if (png.length !== Number(length)) throw new Mistake("A picture is not as long as it says");
    if (crc16ccitt(text) !== Number.parseInt(check, 16))
      throw new Mistake("A picture has changed on its way");
    readPng(png);
    this.#memory.set(`${name}.PNG`, png);
  }

  #reset(what: string): void {
    const network = ["wlan.essid", "wlan.ip.addr"].map(
      (name) => [name, this.settings.get(name) ?? ""] as const,
    );
    if (what === "F") {
      this.settings = new Map([...factorySettings(this.model), ...network]);
      this.#labelSettings = this.#readSettings();
    }
    if (what === "N") this.settings.set("wlan.essid", "");
  }

  #changeSettings(line: PrinterLine, text: string): void {
    this.settings.set("device.uptime", uptimeAnswer(clock.now() - this.#startTime));
    if (text.startsWith("{}")) {
      const names = Object.keys(JSON.parse(text.slice(2)) as object);
      return line.answer(
        JSON.stringify(Object.fromEntries(names.map((name) => [name, this.settings.get(name)]))),
      );
    }
    const [, verb, name = "", value = ""] = /^! U1 (\w+) "([^"]*)"(?: "([^"]*)")?/.exec(text) ?? [];
    if (verb === "do") return this.#do(name);
    if (name === "allcv")
      return line.answer([...this.settings].map((entry) => entry.join(" : ")).join("\r\n"));
    if (verb === "getvar") return line.answer(`"${this.settings.get(name) ?? "?"}"`);
    if (!this.settings.has(name)) throw new Mistake(`There is no setting "${name}"`);
    this.settings.set(name, value);
    const code = COMMANDS_OF_NAMES[name];
    if (code) this.#changeLabelSettings({ code, parameters: value });
  }

  #do(name: string): void {
    if (name === "device.reset") return this.restartSlowly();
    if (name === "ip.mirror.fetch") {
      this.settings.set("appl.name", this.settings.get("ip.mirror.path")?.split("/").at(-1) ?? "");
      return this.restartSlowly();
    }
    if (name !== "bluetooth.clear_bonding_cache") throw new Mistake(`Nothing can be done by "${name}"`);
  }

  /** Prints the waiting labels, as far as the printer can. */
  #print(): void {
    for (let [copies] = this.#waiting; copies; [copies] = this.#waiting) {
      const { labelsLeft, isPaused, isLidOpen, isSilent } = this.#condition;
      if (labelsLeft === 0 || isPaused || isLidOpen || isSilent) return;
      this.#condition = { ...this.#condition, labelsLeft: labelsLeft - 1 };
      const copy = copies.shift();
      if (copies.length === 0) this.#waiting.shift();
      if (copy) this.labels.push(copy.label);
      if (copy?.pauses) this.#condition = { ...this.#condition, isPaused: true };
    }
  }
}
