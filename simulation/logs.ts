import { readFileSync } from "node:fs";
import { format } from "node:util";
import { Secrets } from "../app/testing/secrets";
import { entrance } from "../server";
import { logFile } from "../server/logs";

const KINDS = ["debug", "error", "info", "log", "warn"] as const;

/** Gathers the logs of all devices and of the server, to check that they contain no secrets. */
export class Logs {
  readonly secrets = new Secrets();
  private readonly texts: string[] = [];
  private readonly console = { ...console };

  constructor(private readonly serverFolder: string) {
    this.secrets.add(entrance.accounts.manager.password, ...entrance.people.map(({ pin }) => pin));
    for (const kind of KINDS)
      console[kind] = (...values: unknown[]) => {
        this.texts.push(format(...values));
        this.console[kind](...values);
      };
  }

  /** Keeps the log entries that a process had not sent when it ended. */
  keep(entries: unknown): void {
    this.texts.push(JSON.stringify(entries));
  }

  findFaults(): readonly string[] {
    const all = [...this.texts, readFileSync(logFile(this.serverFolder), "utf8")];
    return all.flatMap((text) => this.secrets.findIn(text)).map((secret) => `A log has the secret ${secret}`);
  }

  end(): void {
    Object.assign(console, this.console);
  }
}
