import { all, call, put, race, type SagaGenerator, select, take, takeLatest } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { within } from "../../core/async/within";
import { network } from "../../platform/network";
import { sockets } from "../../platform/sockets";
import { TCP_PORT, TCP_QUESTION, UDP_PORT, UDP_QUESTION } from "./exchange";
import { selectRemoteIpAddress, startNetworkTest, stopNetworkTest, updateConnectionTest } from "./state";

// The part of the device that asks. A connection works if any answer comes back.

/** Milliseconds. */
const LONGEST_WAIT = 5000;
/** Milliseconds after which both tests have ended. */
const RUN = 10_000;

/** Ends when the answer has come. A cancellation also closes the connection. */
function* askOverTcp(host: string): SagaGenerator<void> {
  let hear = (): void => {};
  const answer = new Promise<void>((resolve) => (hear = resolve));
  const to = { address: host, port: TCP_PORT, timeout: LONGEST_WAIT };
  const line = sockets.connect(to, { onBytes: () => hear(), onEnd: () => {} });
  try {
    yield* call(() => line.opened);
    yield* call(() => line.write(TCP_QUESTION));
    yield* call(() => answer);
  } finally {
    line.cut();
  }
}

function* askOverUdp(host: string): SagaGenerator<void> {
  const address = yield* call(() => network.ipAddress());
  if (address === null || !sockets.ownPorts) throw new Error("This device has no address in its network");
  let hear = (): void => {};
  const answer = new Promise<void>((resolve) => (hear = resolve));
  const opening = sockets.ownPorts.bindUdp({ address, port: UDP_PORT }, () => hear());
  try {
    const port = yield* call(() => opening);
    yield* call(() => port.send(UDP_QUESTION, { address: host, port: UDP_PORT }));
    yield* call(() => answer);
  } finally {
    // The test may be cancelled before the port is open, which then has to be closed.
    opening.then(
      (port) => port.close(),
      () => undefined,
    );
  }
}

function* checkIsOpen(ask: () => SagaGenerator<void>): SagaGenerator<boolean> {
  const outcome = yield* within(LONGEST_WAIT, () => effectResult(ask));
  return outcome !== undefined && outcome.err === undefined;
}

function* testTCPConnection(host: string): SagaGenerator<void> {
  yield* put(updateConnectionTest("tcpConnectionPassed", yield* checkIsOpen(() => askOverTcp(host))));
}

function* testUDPConnection(host: string): SagaGenerator<void> {
  yield* put(updateConnectionTest("udpConnectionPassed", yield* checkIsOpen(() => askOverUdp(host))));
}

function* testConnection(): SagaGenerator<void> {
  const host = (yield* select(selectRemoteIpAddress)) ?? "";
  const { isLeft } = yield* race({
    isOver: all([call(testTCPConnection, host), call(testUDPConnection, host), call(pause, RUN)]),
    isLeft: take(stopNetworkTest),
  });
  if (!isLeft) yield* put(stopNetworkTest());
}

/** The next run ends the one before, whose ports it needs. */
export function* networkTest(): SagaGenerator<void> {
  yield* takeLatest(startNetworkTest, testConnection);
}
