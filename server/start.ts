/*
 * Starts the server from the command line and keeps it until a signal, or the process that started
 * it, ends it. Options are checked first, then old data is removed if asked, then ports are tried
 * in turn, and at last the console shows how to connect. An error on the way ends the process with
 * its message and exit code 1.
 */
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { parseArgs } from "node:util";
import { removeData, type RunningServer, startServer } from ".";
import { virtualPrinters, virtualProbes, virtualScales } from "../app/platform/virtualDevices";
import { type PassTime, takeOverClock } from "./control";

const PORT = 4300;
const PORTS_TO_TRY = 10;

/**
 * Two folders above the one that holds this module. The built web application and, unless --data
 * says otherwise, the data are found from here.
 */
const root = join(dirname(fileURLToPath(import.meta.url)), "..", "..");

const isTaken = (error: unknown) => error instanceof Error && "code" in error && error.code === "EADDRINUSE";

interface Options {
  readonly port: number;
  readonly dataDir: string;
  readonly passTime: PassTime | undefined;
}

async function startOnFreePort({ port, ...options }: Options): Promise<RunningServer> {
  for (let candidate = port; candidate < port + PORTS_TO_TRY; candidate++) {
    try {
      // The await matters: without it a rejected start would leave the function past the catch,
      // and no further port would be tried. From 4300 it goes up to 4309.
      return await startServer({ ...options, port: candidate, applicationFolder: join(root, "dist", "web") });
    } catch (error) {
      // Only a taken port is worth another try; other errors, such as damaged data, would come
      // back on each port.
      if (!isTaken(error)) throw error;
      console.log(`Port ${candidate} is taken.`);
    }
  }
  throw new Error(`No port from ${port} to ${port + PORTS_TO_TRY - 1} is free. Choose one with --port.`);
}

function describe({ address, entrance }: RunningServer): string {
  const { places, accounts, people } = entrance;
  const nameWidth = Math.max(...people.map(({ name }) => name.length));
  return [
    "",
    `  Kevra runs at ${address}`,
    "",
    "  Connect a device with a location code",
    ...places.map(({ name, code }) => `    ${code.padEnd(8)} ${name}`),
    "  or with an account, which can make it somebody's own",
    ...Object.values(accounts).map(
      ({ email, password, person }) => `    ${email}, password ${password}  (${person})`,
    ),
    "",
    "  Then sign in with a PIN",
    ...people.map(({ name, pin, role }) => `    ${pin}  ${name.padEnd(nameWidth)}  ${role}`),
    "",
    "  What it prints comes out of virtual printers:",
    `    ${address}${virtualPrinters}`,
    "  it measures with thermometers that you hold into food here, beside gateways for its sensors:",
    `    ${address}${virtualProbes}`,
    "  and it weighs what you put on the scale here:",
    `    ${address}${virtualScales}`,
    "",
    "  Ctrl+C ends it. The data stays; --reset begins anew.",
    "",
  ].join("\n");
}

/** Otherwise it looks as if somebody had locked out whoever goes on in a page that is still open. */
const AFTER_RESET = `  A browser that was connected before says that an admin has deactivated it.
  Load its page again, and connect it anew.
`;

/**
 * Text such as "abc" becomes NaN and fails the integer test, as "80.5" does. 0 passes, and lets
 * the system choose a port.
 */
function readPort(text: string): number {
  const port = Number(text);
  if (!Number.isInteger(port) || port < 0 || port > 65_535) throw new Error(`"${text}" is no port.`);
  return port;
}

async function main(): Promise<void> {
  const { values } = parseArgs({
    options: {
      port: { type: "string", default: String(PORT) },
      data: { type: "string", default: join(root, ".data") },
      reset: { type: "boolean", default: false },
      // Lets tests drive this server, whose clock is then so many milliseconds ahead.
      control: { type: "string" },
    },
  });
  const passTime = values.control === undefined ? undefined : takeOverClock(Number(values.control));
  // Read before the reset, so that a mistyped port ends the program while the data is still there.
  const port = readPort(values.port);
  if (values.reset) removeData(values.data);
  const server = await startOnFreePort({ port, dataDir: values.data, passTime });
  console.log(describe(server));
  if (values.reset) console.log(AFTER_RESET);

  // Several signals can arrive while the server is closing, such as a second Ctrl+C. Only the
  // first one closes it.
  let isEnding = false;
  const end = () => {
    if (isEnding) return;
    isEnding = true;
    server.close().then(
      () => process.exit(0),
      () => process.exit(1),
    );
  };
  process.on("SIGINT", end);
  process.on("SIGTERM", end);
  // The process that started it, if it wanted to be heard, has ended.
  process.on("disconnect", end);
}

main().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
