import type { ComponentProps } from "react";
import { FileViewerModal } from "../../files/components/FileViewerModal";
import { useCancelWithAccess } from "../useCancelWithAccess";
import { useFilesGraph } from "../useFilesGraph";

/** The file viewer, which closes when somebody signs in who may not see the files. */
export const LibraryFileViewer = (props: ComponentProps<typeof FileViewerModal>) => {
  const { graph } = useFilesGraph();
  useCancelWithAccess({ ...props, graph });
  return <FileViewerModal {...props} />;
};
