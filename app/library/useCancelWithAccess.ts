import { useEffect, useEffectEvent, useState } from "react";
import { useSelector } from "react-redux";
import type { PopupProps } from "../components";
import type { FileInfo } from "../files/fileInfo";
import { selectAuthedPersonId } from "../state/auth/personAuth";
import { getLineageRecursive } from "./tree";
import { useFilesGraph } from "./useFilesGraph";

/** For a pop-up about files: it goes with the person who may see them. What is everybody's stays open. */
export const useCancelWithAccess = (
  files: readonly FileInfo[],
  { cancel }: Pick<PopupProps, "cancel">,
): void => {
  const personId = useSelector(selectAuthedPersonId);
  const [openedBy] = useState(personId);
  const { graph } = useFilesGraph();
  const isHidden =
    personId !== openedBy &&
    graph !== undefined &&
    !files.every(({ id = "" }) => getLineageRecursive(graph, id));
  const end = useEffectEvent(cancel);
  useEffect(() => {
    if (isHidden) end();
  }, [isHidden]);
};
