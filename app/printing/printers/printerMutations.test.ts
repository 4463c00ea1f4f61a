import { expect, it } from "vitest";
import { addDevice } from "../../peripherals/deviceManager/addDevice";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceBySerial } from "../../peripherals/state/printers";
import { LOCATION_ID, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { printingLocation } from "../../testing/printing.node";
import { printingTasks } from "../tasks/rootTask";
import { changePrinter, createPrinter } from "./printerMutations";

const location = printingLocation();

const find = (serial: string) =>
  selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail(`${serial} is not known`);

it("a printer that is set up or changed is used as it was written, and so is the one that takes its place", async () => {
  await location.fill("Device", [{ id: idOf("dev"), locationId: LOCATION_ID }]);
  location.startDeviceManager();
  location.start(printingTasks);
  await location.time.advance(0);
  const setUp = async (serial: string) => {
    await location.run(() => addDevice({ serial }, ["USB"]));
    const fields = {
      serial,
      labelSize: "2x1",
      name: `Printer ${serial}`,
      interfaces: ["USB", "WiFi"],
    } as const;
    await location.time.until(createPrinter(find(serial).id, fields));
  };
  await setUp("50J000001");
  await setUp("50J000002");
  expect(find("50J000001")).toMatchObject({
    configuredPrinter: true,
    printerName: "Printer 50J000001",
    configuredInterfaces: ["USB", "WiFi"],
    isDefault: true,
    dpi: 203,
    configuration: { darkness: 20, skipFirmwareUpdate: true },
  });
  expect(find("50J000002").isDefault).toBe(false);

  const { id } = find("50J000001");
  const change = (settings: Parameters<typeof changePrinter>[1]) =>
    location.time.until(changePrinter(id, settings));
  await change({ labelSize: "3x2" });
  expect(find("50J000001")).toMatchObject({
    isDefault: true,
    labelSize: "3x2",
    configuration: { labelSize: "3x2", darkness: 20 },
  });
  expect(find("50J000002").isDefault).toBe(true);

  await change({ name: "Pass", mediaProfile: "stock" });
  const [row] = await query("SELECT name, labelMediaId FROM Printer WHERE serial = '50J000001'");
  expect(row).toEqual({ name: "Pass", labelMediaId: "stock" });

  await location.fill("Printer", []);
  const refused = changePrinter(id, { name: "Bar", labelSize: "2x1", mediaProfile: null });
  const outcome = expect(refused).rejects.toThrow("no such printer");
  await location.time.advance(0);
  expect(location.heard(updateDevice)).toContainEqual({
    id,
    device: { printerName: "Bar", labelSize: "2x1", configuration: { labelSize: "2x1", mediaProfile: null } },
  });
  await location.time.until(outcome);
  expect(find("50J000001")).toMatchObject({
    printerName: "Pass",
    labelSize: "3x2",
    configuration: { labelSize: "3x2", mediaProfile: "stock" },
  });
});
