import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { fileURLToPath } from "node:url";
import type { FaultRule } from "../server/faults";

const program = fileURLToPath(new URL("../dist/server/start.js", import.meta.url));

type Row = Readonly<Record<string, string | number | null>>;

/** The built server in a process of its own, which can be stopped and started again on the same data and port. */
export class LocalServer {
  private process: ChildProcess | undefined;

  /** Any that is free at first; after a pause the same again. */
  port = 0;

  private constructor(
    private readonly dataDir: string,
    private readonly env: NodeJS.ProcessEnv,
  ) {}

  static async start(dataDir: string, env = process.env): Promise<LocalServer> {
    const server = new LocalServer(dataDir, env);
    await server.start();
    return server;
  }

  get address(): string {
    return `http://localhost:${this.port}`;
  }

  /** Resolves when the server has printed its address. */
  async start(): Promise<void> {
    const child = spawn(
      process.execPath,
      [program, `--control=${this.env.MILLISECONDS_AHEAD}`, `--port=${this.port}`, `--data=${this.dataDir}`],
      // By the last of them it learns that this process has ended, whatever ended it.
      { env: this.env, stdio: ["ignore", "pipe", "inherit", "ipc"] },
    );
    this.process = child;
    let printed = "";
    for await (const chunk of child.stdout ?? []) {
      printed += String(chunk);
      const port = /Kevra runs at \S+:(\d+)/.exec(printed)?.[1];
      if (!port) continue;
      this.port = Number(port);
      break;
    }
    if (!printed.includes("Kevra runs at")) throw new Error(`The server did not start:\n${printed}`);
  }

  async stop(): Promise<void> {
    const child = this.process;
    if (!child || child.exitCode !== null) return;
    const ended = once(child, "exit");
    child.kill("SIGTERM");
    await ended;
  }

  async addFault(rule: FaultRule): Promise<void> {
    await this.post("/control/faults", rule);
  }

  async clearFaults(): Promise<void> {
    await fetch(`${this.address}/control/faults`, { method: "DELETE" });
  }

  /** Lets time pass here at once. Gives what time it is. */
  async pass(milliseconds: number): Promise<number> {
    return (await this.post("/control/clock", { milliseconds })) as number;
  }

  async post(path: string, body: unknown): Promise<unknown> {
    const response = await fetch(this.address + path, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${path}: ${response.status}`);
    return response.json();
  }

  /** The rows of a table as the server has them. */
  async rows(table: string): Promise<readonly Row[]> {
    const response = await fetch(`${this.address}/control/rows/${table}`);
    if (!response.ok) throw new Error(`${table}: ${response.status}`);
    return (await response.json()) as readonly Row[];
  }
}
