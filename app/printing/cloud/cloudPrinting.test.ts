/*
 * Runs printing from another device from end to end, against a started server, a device with its
 * store and tasks, and a simulated printer. The device finds the printer, reports it to the server
 * over its sync connection, and then another person asks the server for labels. The server passes
 * the request to the device, whose answer comes back in the mutation's result. The test checks
 * that answer and the labels that came out, once with labels in the printer and once without.
 */
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { personIdOf } from "../../../server/demo/location";
import { AppCommandRouter } from "../../core/application/AppCommandRouter";
import { graphQLDeviceAuth } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import { wifi } from "../../peripherals/interfaces/wifi/wifi";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { printerLabelSizesReducer } from "../../peripherals/state/printerLabelSizes";
import { printersReducer, selectPrinterDeviceBySerial } from "../../peripherals/state/printers";
import { deviceManagerSaga } from "../../peripherals/tasks/deviceManager";
import { labelToImage } from "../../rendering/labelToImage";
import { userLoginDone } from "../../state/auth/personAuth";
import { updateSyncItem } from "../../state/syncInfo";
import { SyncManager } from "../../sync/live/SyncManager";
import { post } from "../../testing/connectDevice.node";
import { labelNamed } from "../../testing/labels";
import { ana } from "../../testing/people";
import { startPrinter } from "../../testing/printer.node";
import { type RunningLocation, startLocation } from "../../testing/runningLocation.node";
import { signInPerson } from "../../testing/signInPerson.node";
import { printerQueueReducer } from "../state/printerQueue";
import { selectPrintJobs } from "../state/printJobs";
import { printingTasks } from "../tasks/rootTask";
import { onCommand } from "./onCommand";

const printer = await startPrinter({ serial: "D8J202100041" });
let location: RunningLocation;
let leave: () => void;

/**
 * The device signs in with its own key, and the token from the response header opens the
 * connection over which the server's commands arrive.
 */
const openLine = async () => {
  const { server, locationId, connection } = location;
  const login = await post(server.address, graphQLDeviceAuth, { password: connection.credentials.deviceKey });
  return SyncManager.establishConnection({
    locationId,
    companyId: String(connection.approved.companyId),
    token: String(login.headers.get("kevra_auth_token")),
    domain: server.address,
  });
};

beforeAll(async () => {
  location = await startLocation();
  await location.download();
  // The libraries and fonts of drawing come with the first label, and the server waits for a print no longer than 25 seconds.
  await labelToImage({ label: labelNamed("soup"), dpi: 203 });
  // Commands in this namespace now reach the handler under test. It has to be registered before
  // the first request for labels.
  AppCommandRouter.registerNamespace("labels", onCommand);
  // Adds the reducers and tasks that find printers and print. The returned function removes them
  // again at the end.
  leave = location.addModules([
    {
      id: "printing-module",
      reducerMap: {
        printerLabelSizes: printerLabelSizesReducer,
        printerQueue: printerQueueReducer,
        printers: printersReducer,
      },
      tasks: { deviceManager: () => deviceManagerSaga({ WiFi: wifi }), ...printingTasks },
    },
  ]);
  location.dispatch(updateSyncItem("connectivityStatus", "wifi"));
});
afterAll(async () => {
  // Taken down from the inside out: first the tasks that use the connection, then the connection,
  // and the server last.
  leave();
  await SyncManager.closeConnection(location.locationId);
  await location.stop();
});

it("another device has its labels printed here, and hears when they are out or why they are not", async () => {
  const line = await openLine();
  // Reads the state afresh at each attempt, because the printer appears only once the tasks have
  // found it. The failing expectation is what makes waitFor try again.
  const find = () => selectPrinterDeviceBySerial(printer.model.serial)(location.state);
  const device = await vi.waitFor(() => find() ?? expect.fail("The printer is not known yet"));
  const other = await signInPerson(location.server.address, personIdOf("Maria Alvarez"));
  const targetDevice = { id: toGlobalId("Device", location.connection.credentials.deviceId) };
  // A printer hangs on the device that tells how it is.
  const row = await location.write.getRepository("Printer").findOne({ where: { id: device.databaseId } });
  // The spread turns the stored entity into a plain object for sending.
  line.trySyncUp({ table: "Printer", row: { ...row } });
  // The request for labels must not go out before the server links the printer with this device,
  // so the test waits until the other person can see that link.
  await vi.waitFor(async () => {
    const { data } = await other.ask("{ printers { serial device { id } } }");
    expect(data?.printers).toContainEqual({ serial: printer.model.serial, device: targetDevice });
  });
  /** What was heard a minute ago. */
  const remember = (printerStatus: "READY" | "PAPER_OUT") =>
    location.dispatch(updateDevice(device.id, { printerStatus }));

  const [label] = await location.write.runQuery(
    `SELECT DateCode.id FROM DateCode JOIN DateCodeTemplate ON parentId = parentTemplateId WHERE width = 2 AND height = 1`,
  );
  // Asks for two copies of one label. A refusal is expected in the payload and not among the
  // GraphQL errors, so those must be undefined in both cases.
  const ask = async () => {
    const labels = `[{ labelId: "${toGlobalId("Label", String(label?.id))}", quantity: 2 }]`;
    const { data, errors } = await other.ask(
      `mutation { printLabels(input: { printLabels: ${labels} }) {
        succeeded errorMessage mobileAppCommand { errorCode targetDevice { id } } } }`,
    );
    expect(errors).toBeUndefined();
    return data?.printLabels;
  };
  // The remembered status is wrong on purpose: the printer does have labels. The success below
  // shows that an old status does not stop a print.
  remember("PAPER_OUT");
  // Somebody is signed in on this device, so that the check of the printed label below can show
  // that her name is not used.
  location.dispatch(userLoginDone(ana));
  expect(await ask()).toEqual([
    { succeeded: true, errorMessage: null, mobileAppCommand: { errorCode: null, targetDevice } },
  ]);
  expect(printer.labels).toHaveLength(2);
  // Who is signed in where it comes out has nothing to do with it. Without any text the label would say that one is missing.
  const [printed] = Object.values(selectPrintJobs(location.state));
  expect(printed?.payload.location).toMatchObject({ employeeId: undefined, employee: "" });
  // Now the other way round: the remembered status is good, but the printer has run out. The
  // refusal shows that its present state decides.
  remember("READY");
  printer.set({ labelsLeft: 0 });
  expect(await ask()).toMatchObject([
    { succeeded: false, mobileAppCommand: { errorCode: "CLOUD_PRINTING_PRINTER_NOT_READY" } },
  ]);
  // Still the two from the first request, so the refused one printed nothing.
  expect(printer.labels).toHaveLength(2);
});
