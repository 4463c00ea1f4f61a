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
  /** What may be seen now. */
  readonly graph: FolderNode | undefined;
}

/** For a pop-up about files: it goes with the person who may see them, unless whoever comes next may too. */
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
