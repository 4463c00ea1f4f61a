/*
 * Shows one recorded exchange in a drawer, each part as indented JSON. The caller passes the log,
 * and the popup props open and close the drawer.
 */
import { Divider, ListItem, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { serialiseError } from "../../../core/logging";
import type { Exchange } from "../../../peripherals/deviceManager/printerLogQueue";

interface Props extends PopupProps {
  readonly log: Exchange;
}

export const PrinterLogDetails = ({ log, open, cancel, requestClose }: Props) => {
  const { response, error, messages, device } = log;
  // The titles serve as keys, so they must differ. A part that is undefined keeps its title but
  // has no description, as `JSON.stringify` returns undefined for it. `lines` caps how much of a
  // long part is drawn.
  const parts = [
    { title: "Response", value: response, lines: 30 },
    // JSON would leave out the fields of an error.
    { title: "Error", value: error && serialiseError(error), lines: 20 },
    { title: "Messages", value: messages, lines: 30 },
    { title: "Device", value: device, lines: 50 },
  ];
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title="Log details" onClose={requestClose} />
      <Divider />
      <Drawer.Content style={{ padding: 0 }}>
        {parts.map(({ title, value, lines }) => (
          <ListItem
            key={title}
            title={title}
            description={JSON.stringify(value, null, 2)}
            descriptionNumberOfLines={lines}
          />
        ))}
      </Drawer.Content>
    </Drawer>
  );
};
