import type { ComponentProps } from "react";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { FileViewerModal } from "../../files/components/FileViewerModal";
import { getDescendants } from "../tree";
import { useFilesGraph } from "../useFilesGraph";

/** The file viewer, with its files as the library has them for whoever is signed in. */
export const LibraryFileViewer = ({ files, ...rest }: ComponentProps<typeof FileViewerModal>) => {
  useIsForAll();
  const { graph } = useFilesGraph();
  const latest = graph && new Map(getDescendants(graph).map((node) => [node.id, node]));
  return (
    <FileViewerModal
      {...rest}
      files={latest ? files.flatMap(({ id = "" }) => latest.get(id) ?? []) : files}
    />
  );
};
