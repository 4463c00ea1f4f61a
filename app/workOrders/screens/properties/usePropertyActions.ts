import { type ComponentProps, useCallback, useEffect, useMemo, useRef } from "react";
import { useNumberPad } from "../../../items/components/numberPad/useNumberPad";
import { useItemValueChange } from "../../../items/saving/useItemValueChange";
import { toItemResult, type WorkOrderProperty } from "../../components/propertyItem";
import type { Property } from "./Property";

interface Options {
  readonly instanceId: string;
  readonly properties: readonly WorkOrderProperty[];
  /** The work order is closed, and only the server still has it. */
  readonly online?: boolean;
}

/** No answer ends a work order or leads to another list. */
const stay = () => {};

/** How the items of a work order are answered. They stay the same from one answer to the next. */
export const usePropertyActions = ({ instanceId, properties, online = false }: Options) => {
  const latest = useRef(properties);
  useEffect(() => {
    latest.current = properties;
  });
  const getItemResults = useCallback(() => latest.current.map(toItemResult), []);
  const answered = { listInstanceId: instanceId, goToListInstance: stay, online };
  const onItemValueChange = useItemValueChange(answered);
  const openNumberPad = useNumberPad({ ...answered, getItemResults });
  const actions = useMemo<ComponentProps<typeof Property>["actions"]>(
    () => ({ onItemValueChange, openNumberPad: (id) => openNumberPad(id) }),
    [onItemValueChange, openNumberPad],
  );
  return { actions, getItemResults };
};
