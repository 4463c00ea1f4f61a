import { graphql } from "relay-runtime";
import { getId, toGlobalId } from "../../core/globalId";
import { dispatchAction, getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
import type { Commit } from "../../graphql/client/intention";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { labelSizeOf } from "../../peripherals/printers/labelSize";
import {
  addPrinter,
  removePrinter as removePrinterAction,
  selectPrinterDeviceByDatabaseId,
  selectPrinterDeviceByDeviceId,
  updatePrinter as updatePrinterAction,
} from "../../peripherals/state/printers";
import type {
  CreatePrinterInput,
  CreatePrinterMutation,
} from "./__generated__/CreatePrinterMutation.graphql";
import type { PrinterModal_setDefaultPrinterMutation } from "./__generated__/PrinterModal_setDefaultPrinterMutation.graphql";
import type {
  UpdatePrinter_Mutation,
  UpdatePrinterInput,
} from "./__generated__/UpdatePrinter_Mutation.graphql";
import { forgetChoice } from "./usualPrinter";

// Adds, changes and removes printers, in the database and in the device manager. `commit` is that of `useSave`, or
// `commitInBackground`.

const createPrinterMutation = graphql`
  mutation CreatePrinterMutation($input: CreatePrinterInput!) {
    createPrinter(input: $input) {
      printer {
        id
        isActive
        isDefault
        isShared
        name
        serial
        manufacturer
        model
        firmware
        ipAddress
        labelHorizontalOffset
        labelVerticalOffset
        labelSize
        labelOrientation
        darkness
        dpi
        speed
        connectionType
        createTimestamp
        lastSuccessfulPrint
        lastFailedPrint
      }
    }
  }
`;

const updatePrinterMutation = graphql`
  mutation UpdatePrinter_Mutation($input: UpdatePrinterInput!) {
    updatePrinter(input: $input) {
      printer {
        id
        labelOrientation
        isDefault
        labelSize
        dpi
      }
      affectedPrinters {
        id
        name
        isDefault
        serial
      }
    }
  }
`;

interface DefaultFlags {
  readonly printer?: DefaultFlag | null;
  readonly affectedPrinters?: readonly DefaultFlag[] | null;
}
interface DefaultFlag {
  /** Global. */
  readonly id: string;
  readonly isDefault?: boolean | null;
}

/**
 * Updates the default printers from a mutation's answer. Each size has one, so a change of one printer may change
 * others.
 */
async function takeDefaultFlags({ printer, affectedPrinters }: DefaultFlags): Promise<void> {
  for (const { id, isDefault } of [...(printer ? [printer] : []), ...(affectedPrinters ?? [])]) {
    const device = await getState(selectPrinterDeviceByDatabaseId(getId(id) ?? ""));
    if (device && isDefault != null) await dispatchAction(updatePrinterAction(device.id, { isDefault }));
  }
}

type FilledIn = "clientMutationId" | "mode";

interface NewPrinter extends Omit<CreatePrinterInput, FilledIn | "connectionType" | "isDefault"> {
  readonly interfaces: readonly InterfaceKey[];
}

/** Saves a found device as a printer. Fails with an error that can be shown. */
export async function createPrinter(commit: Commit, deviceId: string, { interfaces, ...fields }: NewPrinter) {
  const { payload } = await commit<CreatePrinterMutation>({
    mutation: createPrinterMutation,
    variables: { ...fields, connectionType: JSON.stringify(interfaces), isDefault: true },
  });
  const { printer } = payload;
  if (!printer) throw new Error(t("Server error"));
  const { id, name, serial, labelSize, dpi, isDefault } = printer;
  const { darkness, speed, isShared, labelHorizontalOffset, labelVerticalOffset, labelOrientation } = printer;
  await dispatchAction(
    addPrinter(deviceId, {
      databaseId: getId(id) ?? undefined,
      printerName: name,
      serial,
      labelSize,
      dpi,
      isDefault: Boolean(isDefault),
      configuredInterfaces: interfaces,
      configuration: {
        darkness,
        speed,
        isShared: Boolean(isShared),
        labelHorizontalOffset,
        labelVerticalOffset,
        labelOrientation,
        labelSize,
        // Offers no firmware update right after the set-up.
        skipFirmwareUpdate: true,
      },
    }),
  );
  return printer;
}

/** The settings that people can change. Null clears one. */
interface PrinterSettings extends Pick<
  UpdatePrinterInput,
  | "name"
  | "labelSize"
  | "labelOrientation"
  | "labelHorizontalOffset"
  | "labelVerticalOffset"
  | "darkness"
  | "speed"
  | "dpi"
> {
  /** The id of its stock. Null for a plain size. */
  readonly mediaProfile?: string | null;
}

const settingsOf = ({ printerName, labelSize, dpi, configuration }: PrinterDevice): PrinterSettings => ({
  dpi,
  name: printerName,
  labelSize: labelSize ?? configuration?.labelSize,
  labelOrientation: configuration?.labelOrientation,
  labelHorizontalOffset: configuration?.labelHorizontalOffset,
  labelVerticalOffset: configuration?.labelVerticalOffset,
  darkness: configuration?.darkness,
  speed: configuration?.speed,
  mediaProfile: configuration?.mediaProfile,
});

const toDeviceChanges = ({ name, dpi, ...configuration }: PrinterSettings): Partial<PrinterDevice> => ({
  ...(dpi !== undefined && { dpi }),
  ...(name !== undefined && { printerName: name }),
  ...("labelSize" in configuration && { labelSize: configuration.labelSize }),
  configuration,
});

/**
 * Changes settings, which apply at once. If saving fails, this fails too, and restores the old settings, except those
 * that were changed again meanwhile.
 */
export async function changePrinter(
  commit: Commit,
  deviceId: string,
  settings: PrinterSettings,
): Promise<void> {
  const read = async () => {
    const device = await getState(selectPrinterDeviceByDeviceId, deviceId);
    if (!device?.databaseId) throw new Error(t("This printer is no longer there."));
    return { databaseId: device.databaseId, current: settingsOf(device) };
  };
  const { databaseId, current: former } = await read();
  await dispatchAction(updatePrinterAction(deviceId, toDeviceChanges(settings)));
  // The printers task writes the stock into the row.
  const { mediaProfile: _stock, ...fields } = settings;
  try {
    const { payload } = await commit<UpdatePrinter_Mutation>({
      mutation: updatePrinterMutation,
      variables: { ...fields, id: toGlobalId("Printer", databaseId), isActive: true },
    });
    await takeDefaultFlags(payload);
  } catch (error) {
    const { current } = await read();
    const names = (Object.keys(settings) as (keyof PrinterSettings)[]).filter(
      (name) => current[name] === settings[name],
    );
    const back = Object.fromEntries(names.map((name) => [name, former[name] ?? null]));
    await dispatchAction(updatePrinterAction(deviceId, toDeviceChanges(back)));
    throw error;
  }
}

const setDefaultPrinterMutation = graphql`
  mutation PrinterModal_setDefaultPrinterMutation($input: SetDefaultPrinterInput!) {
    setDefaultPrinter(input: $input) {
      printer {
        id
        isDefault
      }
      affectedPrinters {
        id
        name
        serial
        isDefault
      }
    }
  }
`;

const globalIdOf = ({ databaseId }: Pick<PrinterDevice, "databaseId">): string =>
  toGlobalId("Printer", databaseId ?? "");

/** Makes the printer the default one for its label size, also where people have chosen another one before. */
export async function setDefaultPrinter(
  commit: Commit,
  printer: Pick<PrinterDevice, "databaseId" | "labelSize" | "configuration">,
): Promise<void> {
  const { payload } = await commit<PrinterModal_setDefaultPrinterMutation>({
    mutation: setDefaultPrinterMutation,
    variables: { printerId: globalIdOf(printer) },
  });
  await takeDefaultFlags(payload);
  await dispatchAction(forgetChoice(labelSizeOf(printer) ?? ""));
}

/** Removes a printer. In the device manager it stays as a found device. If deleting the row fails, nothing changes. */
export async function removePrinter(
  commit: Commit,
  printer: Pick<PrinterDevice, "id" | "databaseId">,
): Promise<void> {
  const { payload } = await commit<UpdatePrinter_Mutation>({
    mutation: updatePrinterMutation,
    variables: { id: globalIdOf(printer), isActive: false },
  });
  if (!payload.printer) throw new Error(t("Server error"));
  await dispatchAction(removePrinterAction(printer.id));
  await takeDefaultFlags({ affectedPrinters: payload.affectedPrinters });
}
