import { type ComponentProps, useCallback, useEffect, useMemo, useRef } from "react";
import { useNumberPad } from "../../../items/components/numberPad/useNumberPad";
import { useItemValueChange } from "../../../items/saving/useItemValueChange";
import { toItemResult, type WorkOrderProperty } from "../../components/propertyItem";
import type { Property } from "./Property";

interface Options {
  readonly instanceId: string;
  readonly properties: readonly WorkOrderProperty[];
  /** The work order is closed, and only on the server. */
  readonly online?: boolean;
}

/** Does nothing: an answer neither completes a work order nor opens a list. */
const stay = () => {};

/** The functions that answer a work order's items. They stay the same when an answer changes. */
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
