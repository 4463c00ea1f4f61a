import type { ComponentProps } from "react";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { FileViewerModal } from "../../files/components/FileViewerModal";
import { getDescendants } from "../tree";
import { useFilesGraph } from "../useFilesGraph";

/** The file viewer, with only those files that the library has for whoever is signed in. */
export const LibraryFileViewer = ({ files, ...rest }: ComponentProps<typeof FileViewerModal>) => {
  useIsForAll();
  const { graph } = useFilesGraph();
  const seen = graph && new Set<string | undefined>(getDescendants(graph).map(({ id }) => id));
  return <FileViewerModal {...rest} files={seen ? files.filter(({ id }) => seen.has(id)) : files} />;
};
