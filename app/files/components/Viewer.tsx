/*
 * Picks the viewer for a file by its kind and passes the props on. The outer component only sets a
 * key made of the download time and the html, so a new version mounts a fresh viewer and state
 * such as an earlier failure or a zoom is dropped. Kinds without a viewer get a message with a
 * save button, or nothing at all.
 */
import { t } from "../../core/translator";
import { device } from "../../platform/device";
import { OfficeView } from "../../platform/officeView";
import { getFileKind } from "../fileInfo";
import { HtmlViewer } from "./HtmlViewer";
import { ImageViewer } from "./ImageViewer";
import { MicrosoftViewer } from "./MicrosoftViewer";
import { PDFViewer } from "./PDFViewer";
import { SaveFileButton } from "./SaveFileButton";
import { TXTViewer } from "./TXTViewer";
import type { ViewerProps } from "./types";
import { VideoViewer } from "./VideoViewer";
import { ViewerMessage } from "./ViewerMessage";

interface Props extends ViewerProps {
  /** Gives messages a title, and also says of an unknown type that it can't be shown. */
  readonly explains?: boolean;
}

/** Shows a file with the viewer for its type, and each version of it from its beginning. */
export const Viewer = (props: Props) => {
  // A file downloaded at 5 and again at 9 changes the key, and React then discards the old viewer.
  // For pages the html itself is in the key, so an edited text counts as a new version too.
  const { downloadTimestamp, html } = props.fileInfo;
  return <VersionViewer key={`${downloadTimestamp ?? 0} ${html ?? ""}`} {...props} />;
};

const VersionViewer = ({ explains = false, ...props }: Props) => {
  const title = explains ? t("Unable to load file.") : undefined;
  switch (getFileKind(props.fileInfo)) {
    case "image":
      return <ImageViewer {...props} />;
    case "pdf":
      return <PDFViewer {...props} />;
    case "video":
      return <VideoViewer {...props} />;
    case "txt":
      return <TXTViewer {...props} />;
    case "html":
      return <HtmlViewer {...props} />;
    case "office":
      // OfficeView is empty on platforms without such a view. The message that follows appears
      // even without explains, just without a title.
      if (OfficeView) return <MicrosoftViewer filePath={props.uri} />;
      return (
        <ViewerMessage
          title={title}
          description={
            device.info.platform === "android"
              ? t("This file type is not supported on Android devices.")
              : t("This file type cannot be shown here. Save it to open it with another program.")
          }
        >
          <SaveFileButton {...props} />
        </ViewerMessage>
      );
    default:
      // An unknown kind draws nothing unless the caller asked for explanations.
      if (!explains) return null;
      return (
        <ViewerMessage
          title={title}
          description={t("Something went wrong preventing the file from being displayed at this time.")}
        >
          <SaveFileButton {...props} />
        </ViewerMessage>
      );
  }
};
