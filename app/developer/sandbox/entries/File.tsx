/*
 * Shows the library's file row, once with props from the sandbox hooks and once as fixed
 * variations. Presses on the first page open an alert that names the gesture and the file, so it
 * is plain which handler ran; on the second they do nothing. Both pages use the same status list,
 * as options in one and as example rows in the other.
 */
import { type ViewStyle } from "react-native";
import { usePromisePortal } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { DownloadStatus } from "../../../files/downloadStatus";
import { File } from "../../../library/components/File";
import { useBoolean, useObject, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * The values serve as React keys in the variations, so each status may appear once.
 */
const STATUSES = [
  { label: "Downloaded", value: DownloadStatus.DOWNLOADED },
  { label: "Online, download in progress", value: DownloadStatus.DOWLOADING },
  { label: "Offline, not downloaded", value: DownloadStatus.NOT_DOWNLOADED },
];

const FileSandbox = () => {
  const { showPortal } = usePromisePortal();
  const name = useText("Name", "Adding Employees and Assigning them to Roles");
  const starred = useBoolean("Starred", false);
  const isSelected = useBoolean("Selected", false);
  // The file extension is derived from this text as the part after the last dot: a URI ending in
  // "employees.png" gives "png". Without a dot, split returns a single part and the whole text
  // becomes the extension.
  const fileURI = useText("File URI", "https://example.com/employees.png");
  const downloadStatus = useSelect("Download status", DownloadStatus.DOWNLOADED, STATUSES);
  const style: ViewStyle = useObject("Style", '{"marginTop":30}');
  // Takes a title and returns the handler, so alert("File pressed") in the markup builds a
  // function and shows nothing until the row is pressed.
  const alert = (title: string) => () => showPortal(AlertModal, { title, text: name });
  return (
    <File
      fileInfo={{ id: "123", name, fileURI, fileExtension: fileURI.split(".").at(-1), html: null }}
      starred={starred}
      isSelected={isSelected}
      downloadStatus={downloadStatus}
      style={style}
      handleFilePress={alert("File pressed")}
      handleLongPress={alert("File long pressed")}
      handleStarPress={alert("Star pressed")}
    />
  );
};

const noop = () => {};
const EXTENSIONS = ["png", "mp4", "xlsx", "pdf"];

/**
 * The rows pass a name and an extension but no id or URI. Those under "Kinds" also have no star
 * handler, while the rows in the other two sections do.
 */
const FileVariations = () => (
  <SamplePage>
    <Section title="Kinds">
      {EXTENSIONS.map((fileExtension) => (
        <File
          key={fileExtension}
          fileInfo={{ name: `Allergens.${fileExtension}`, fileExtension }}
          downloadStatus={DownloadStatus.DOWNLOADED}
          handleFilePress={noop}
        />
      ))}
    </Section>
    <Section title="On the way to the device">
      {STATUSES.map(({ label, value }) => (
        <File
          key={value}
          fileInfo={{ name: label, fileExtension: "pdf" }}
          downloadStatus={value}
          handleFilePress={noop}
          handleStarPress={noop}
        />
      ))}
    </Section>
    <Section title="Starred, and open in the next column">
      <File
        starred
        isSelected
        fileInfo={{ name: "Opening checklist.pdf", fileExtension: "pdf" }}
        downloadStatus={DownloadStatus.DOWNLOADED}
        handleFilePress={noop}
        handleStarPress={noop}
      />
    </Section>
  </SamplePage>
);

const file: SandboxEntry = { name: "File", components: { FileSandbox, Variations: FileVariations } };

export default file;
