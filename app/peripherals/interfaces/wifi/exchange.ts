import { buffers, type EventChannel, eventChannel } from "redux-saga";
import { call, cancelled, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { within } from "../../../core/async/within";
import { NETWORK_STATUS } from "../../../core/constants";
import { clock } from "../../../platform/clock";
import { selectIosWiFiConnectEnabled } from "../../../state/settings/selectors";
import { selectConnectivityStatus } from "../../../state/syncInfo";
import { STATUS } from "../../deviceManager/constants";
import type { ManagedDevice } from "../../deviceManager/devices";
import { inTime } from "../../deviceManager/effects";
import {
  type DeviceMessage,
  JOB_TYPE,
  type MessageOptions,
  type MessageResult,
  needsReceipt,
} from "../../deviceManager/messages";
import { getDeviceType } from "../../deviceTypes/deviceTypes";
import { ErrorCode } from "../../errors/ErrorCode";
import { CoreErrors, WiFiErrors } from "../../errors/groups";
import { INTERFACE_TYPES, type InterfaceType } from "../../interfaceTypes";
import {
  deviceConnected,
  initInterfaceFinished,
  startDiscovery,
  updateDevice,
} from "../../state/deviceManager";
import { deviceById, deviceConnectedOnInterface, interfaceStatus } from "../../state/devices";
import {
  CONNECT_TIMEOUT_BUFFER,
  FAILURES,
  LONGEST_SEARCH,
  READ_RETRIES,
  RECEIPT_TIMEOUT,
  RECEIVE_MESSAGE_TIMEOUT,
  SEND_MESSAGE_TIMEOUT,
} from "./constants";
import { getWifiDiscoveryAttempts } from "./discovery";
import { closeLine, cutLine, hasLine, onLineEnd, onPiece, openLine, writeLine } from "./lines";

// Sends messages to one device in the local network, and reads its answers.

const { WIFI } = INTERFACE_TYPES;

/**
 * Looks for a device whose address belongs to another one now, as can happen after a power cut. Returns when it is
 * found, or when the time is over.
 */
function* findAgain({ id, ipAddress }: ManagedDevice): SagaGenerator<void> {
  const wifiAttempts = yield* call(getWifiDiscoveryAttempts);
  yield* put(startDiscovery(LONGEST_SEARCH, [WIFI], false, { wifiAttempts }));
  yield* within(LONGEST_SEARCH, function* () {
    while ((yield* select(deviceById, id))?.ipAddress === ipAddress) yield* take(updateDevice);
    return true;
  });
}

export function* connect(
  device: ManagedDevice,
  [message]: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<true> {
  const { jobId, jobType, log } = message ?? { jobId: "TEST_JOB", jobType: "TEST_JOB" };
  const fail = (reason: string): never => {
    log?.("WiFi Connect Failure", { "%error": reason, jobId, jobType });
    throw new ErrorCode(WiFiErrors.CODES.CONNECT_FAILED);
  };
  const { id, ipAddress: address, configuration } = device;
  const type = getDeviceType(device)?.wifi;
  if (!address || !type) return fail(FAILURES.NO_IP_ADDRESS);
  if ((yield* select(selectConnectivityStatus)) !== NETWORK_STATUS.WIFI)
    throw new ErrorCode(WiFiErrors.CODES.CONNECT_FAILED);

  const isFirst = !(yield* select(deviceConnectedOnInterface, id, WIFI));
  const onlyWifi = yield* select(selectIosWiFiConnectEnabled);
  const start = clock.now();
  const port = Number(configuration?.port) || type.port;
  const isShared = hasLine(address);
  const outcome = yield* inTime(
    milliseconds + CONNECT_TIMEOUT_BUFFER,
    () => openLine({ address, port, timeout: milliseconds, onlyWifi }, type.greeting),
    // Leaves a connection that another caller is opening, since that one may have a longer time limit.
    () => isShared || cutLine(address),
  );
  if (!outcome) return fail(FAILURES.RESPONSE_TIMEOUT);
  const { err, res: { isNew, answer } = { isNew: false, answer: "" } } = outcome;
  if (isFirst) log?.("WiFi Connect Time", { connectResult: isNew, connectTime: clock.now() - start });
  if (err) return fail(FAILURES.CONNECT_FAILED);
  if (type.greeting.isFromOther(answer, device)) {
    yield* findAgain(device);
    return fail(FAILURES.OTHER_DEVICE);
  }

  // A browser's way into the network may have been closed when the application started.
  if ((yield* select(interfaceStatus, WIFI)) === STATUS.UNAVAILABLE) yield* put(initInterfaceFinished(WIFI));
  yield* put(deviceConnected(device, WIFI));
  return true;
}

/** Pieces of an answer as hexadecimal text. An empty one says that the connection has ended. */
type Pieces = EventChannel<string>;

const listenTo = (address: string): Pieces =>
  eventChannel((emit) => {
    const stops = [onPiece(address, ({ data }) => emit(data)), onLineEnd(address, () => emit(""))];
    return () => stops.forEach((stop) => stop());
  }, buffers.expanding());

/** Reads one piece of an answer. Gives nothing when the device stays silent. */
function* readPiece(
  pieces: Pieces,
  milliseconds = RECEIVE_MESSAGE_TIMEOUT,
): SagaGenerator<string | undefined> {
  return (yield* within(milliseconds, () => take(pieces))) || undefined;
}

function* readAll(
  pieces: Pieces,
  iface: InterfaceType,
  isWhole?: MessageOptions["isWholeAnswer"],
): SagaGenerator<MessageResult | undefined> {
  const data: string[] = [];
  while (!isWhole?.(data)) {
    const piece = yield* readPiece(pieces);
    if (piece === undefined) return data.length > 0 ? { data, iface } : undefined;
    data.push(piece);
  }
  return { data, iface };
}

function* retryReadIfInvalid(
  pieces: Pieces,
  isValid: (piece: string) => boolean,
  iface: InterfaceType,
  { log, jobId, jobType }: DeviceMessage,
): SagaGenerator<MessageResult> {
  for (let reads = 0; reads < READ_RETRIES; reads += 1) {
    const data = yield* readPiece(pieces);
    if (data === undefined) return { data: [], iface };
    if (isValid(data)) return { data: [data], iface };
    log?.("read check failed", { interface: iface, jobId, jobType, data });
  }
  throw new ErrorCode(WiFiErrors.CODES.SEND_FAILED);
}

/**
 * A question that is sent after a label. The system accepts a label at once and doesn't report when the connection
 * breaks before the printer has received it. Only the printer's answer to this question proves that the label has
 * arrived.
 */
const receiptFor = (device: ManagedDevice, message: DeviceMessage): string =>
  needsReceipt(message) ? (getDeviceType(device)?.ping?.body ?? "") : "";

/** Addresses of printers that have not confirmed their label yet. */
const printing = new Set<string>();

export function* send(
  device: ManagedDevice,
  message: DeviceMessage,
): SagaGenerator<MessageResult | undefined> {
  const { ipAddress, connectivity: iface = WIFI } = device;
  const { body, log, jobId, jobType, waitForRead, printerStatus, checkValidRead, isWholeAnswer } = message;
  const fail = (reason: "SOCKET_NOT_CONNECTED" | "SEND_FAILED"): never => {
    log?.("WiFi Send Failure", { "%error": reason, jobId, jobType });
    throw new ErrorCode(WiFiErrors.CODES[reason]);
  };
  const address = ipAddress ?? "";
  const receipt = receiptFor(device, message);
  const pieces = listenTo(address);
  if (receipt) printing.add(address);
  try {
    const write = () => writeLine(address, body + receipt);
    const outcome = yield* inTime(SEND_MESSAGE_TIMEOUT, write, () => cutLine(address));
    if (!outcome || outcome.err) return fail(FAILURES.SEND_FAILED);
    if (!outcome.res) return fail(FAILURES.SOCKET_NOT_CONNECTED);
    if (receipt && !(yield* readPiece(pieces, RECEIPT_TIMEOUT))) {
      cutLine(address);
      log?.("WiFi Send Failure", { "%error": FAILURES.NOT_CONFIRMED, jobId, jobType });
      throw new ErrorCode(CoreErrors.CODES.NOT_CONFIRMED, { deviceName: device.name });
    }
    if (jobType !== JOB_TYPE.STATUS_CHECK) log?.("send", { interface: iface, jobId, jobType });
    if (!waitForRead) return { iface: WIFI };
    const answer =
      printerStatus && checkValidRead
        ? yield* retryReadIfInvalid(pieces, checkValidRead, iface, message)
        : yield* readAll(pieces, iface, isWholeAnswer);
    // An answer that comes later would pass for that to the next question, or for the receipt of a label. A label that is on
    // its way meanwhile would count as lost, and be printed twice.
    if (!answer?.data?.length && !printing.has(address)) closeLine(address);
    return answer;
  } finally {
    pieces.close();
    if (receipt) printing.delete(address);
    // A label that nobody waits for any more must not come out later: people may send it again.
    if (receipt && (yield* cancelled())) cutLine(address);
  }
}

/** Connects and waits for an answer, since a connection alone doesn't prove that the device works. */
export function* ping(
  device: ManagedDevice,
  messages: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<void> {
  const { ping: usual } = getDeviceType(device) ?? {};
  const questions = messages.length === 0 && usual ? [usual] : messages;
  yield* connect(device, questions, milliseconds);
  for (const question of questions) {
    const { data = [] } = (yield* send(device, { ...question, waitForRead: true })) ?? {};
    if (data.length === 0) throw new ErrorCode(WiFiErrors.CODES.SEND_FAILED);
  }
}
