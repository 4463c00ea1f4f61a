import { graphql } from "react-relay";
import { getId, toGlobalId } from "../../core/globalId";
import { dispatchAction, getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
import { commitForPayload } from "../../graphql/client/mutations";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { LabelOrientation } from "../../peripherals/printers/PrinterFields";
import {
  addPrinter,
  selectPrinterDeviceByDatabaseId,
  updatePrinter as updatePrinterAction,
} from "../../peripherals/state/printers";
import type {
  CreatePrinterInput,
  CreatePrinterMutation,
} from "./__generated__/CreatePrinterMutation.graphql";
import type {
  UpdatePrinter_Mutation,
  UpdatePrinterInput,
} from "./__generated__/UpdatePrinter_Mutation.graphql";

// A printer's row is written first. What was written then reaches its record in the device manager.

export const createPrinterMutation = graphql`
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

export const updatePrinterMutation = graphql`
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
 * A size has one default printer, so a change of one printer may change others. For the answer of each mutation that can do
 * that.
 */
export async function takeDefaultFlags({ printer, affectedPrinters }: DefaultFlags): Promise<void> {
  for (const { id, isDefault } of [...(printer ? [printer] : []), ...(affectedPrinters ?? [])]) {
    const device = await getState(selectPrinterDeviceByDatabaseId(getId(id) ?? ""));
    if (device && isDefault != null) await dispatchAction(updatePrinterAction(device.id, { isDefault }));
  }
}

type FilledIn = "clientMutationId" | "mode";

interface NewPrinter extends Omit<CreatePrinterInput, FilledIn | "connectionType" | "isDefault"> {
  readonly interfaces: readonly InterfaceKey[];
}

/** For a device that was found. Fails with what can be shown. */
export async function createPrinter(deviceId: string, { interfaces, ...fields }: NewPrinter) {
  const { payload } = await commitForPayload<CreatePrinterMutation>({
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
        // Nobody wants an update right after the set-up.
        skipFirmwareUpdate: true,
      },
    }),
  );
  return printer;
}

/** `id` is that of the row. */
export async function updatePrinter(
  deviceId: string,
  { id, ...fields }: Omit<UpdatePrinterInput, FilledIn | "isActive">,
): Promise<void> {
  const { payload } = await commitForPayload<UpdatePrinter_Mutation>({
    mutation: updatePrinterMutation,
    variables: { ...fields, id: toGlobalId("Printer", id), isActive: true },
  });
  const { labelSize, labelOrientation, dpi } = payload.printer ?? {};
  await dispatchAction(
    updatePrinterAction(deviceId, {
      ...(labelSize != null && { labelSize }),
      ...(dpi != null && { dpi }),
      configuration: {
        ...(labelSize != null && { labelSize }),
        labelOrientation: labelOrientation ?? LabelOrientation.Normal,
      },
    }),
  );
  await takeDefaultFlags(payload);
}
