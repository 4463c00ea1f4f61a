import type { ComponentProps } from "react";
import { FileViewerModal } from "../../files/components/FileViewerModal";
import { useCancelWithAccess } from "../useCancelWithAccess";

/** Files of the library over the whole screen. */
export const LibraryFileViewer = (props: ComponentProps<typeof FileViewerModal>) => {
  useCancelWithAccess(props.files, props);
  return <FileViewerModal {...props} />;
};
