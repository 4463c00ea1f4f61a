import type { ComponentProps } from "react";
import { FileViewerModal } from "../../files/components/FileViewerModal";
import { useCancelWithAccess } from "../useCancelWithAccess";
import { useFilesGraph } from "../useFilesGraph";

/** Files of the library over the whole screen. */
export const LibraryFileViewer = (props: ComponentProps<typeof FileViewerModal>) => {
  const { graph } = useFilesGraph();
  useCancelWithAccess({ ...props, graph });
  return <FileViewerModal {...props} />;
};
