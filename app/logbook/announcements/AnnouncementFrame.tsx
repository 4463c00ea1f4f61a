import { t } from "../../core/translator";
import { FileViewerContent } from "../../files/components/FileViewerContent";
import { ViewerMessage } from "../../files/components/ViewerMessage";
import type { Announcement } from "./walk";

/** The text, film or document of an announcement. */
export const AnnouncementFrame = ({ file }: Pick<Announcement, "file">) =>
  file ? (
    <FileViewerContent file={file} disableHeader />
  ) : (
    <ViewerMessage description={t("The content of this announcement is not on this device.")} />
  );
