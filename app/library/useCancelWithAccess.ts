import { useEffect, useEffectEvent, useState } from "react";
import { useSelector } from "react-redux";
import type { PopupProps } from "../components";
import { useIsForAll } from "../components/portal/PromisePortal";
import type { FileInfo } from "../files/fileInfo";
import { selectAuthedPersonId } from "../state/auth/personAuth";
import { type FolderNode, getDescendants } from "./tree";

const holdsAll = (graph: FolderNode, files: readonly FileInfo[]): boolean => {
  const ids = new Set<string | undefined>(getDescendants(graph).map(({ id }) => id));
  return files.every(({ id }) => ids.has(id));
};

interface Options extends Pick<PopupProps, "cancel"> {
  readonly files: readonly FileInfo[];
  /** The library as the signed-in person may see it. */
  readonly graph: FolderNode | undefined;
}

/** Closes a pop-up about files when the signed-in person changes, unless the next one may see the files too. */
export const useCancelWithAccess = ({ files, graph, cancel }: Options): void => {
  useIsForAll();
  const personId = useSelector(selectAuthedPersonId);
  const [openedBy] = useState(personId);
  const isHidden = personId !== openedBy && graph !== undefined && !holdsAll(graph, files);
  const end = useEffectEvent(cancel);
  useEffect(() => {
    if (isHidden) end();
  }, [isHidden]);
};
