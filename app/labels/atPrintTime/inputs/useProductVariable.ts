import { useSelector, useStore } from "react-redux";
import { useStable } from "../../../components/useStable";
import type { State } from "../../../core/store/state";
import { toText } from "../../../rendering/values/texts";
import type { SetText } from "../keyboard/SetText";
import { selectRenderContextVariables, updateRenderContextVariable } from "../state/atPrintTime";
import { PRODUCT_VARIABLE_ITEM_PREFIX } from "../state/inputs";

/** A fact that the labels state about their product, by the id of its input. */
export function useProductVariable(inputId: string): {
  readonly key: string;
  /** Undefined where the product doesn't have it, or where each label has its own product. */
  readonly value: string | undefined;
  readonly setValue: SetText;
} {
  const store = useStore<State>();
  const key = inputId.slice(PRODUCT_VARIABLE_ITEM_PREFIX.length);
  const read = (state: State) => toText(selectRenderContextVariables(state)[key]);
  const setValue: SetText = useStable((text) => {
    const value = typeof text === "function" ? text(read(store.getState()) ?? "") : text;
    store.dispatch(updateRenderContextVariable({ key, value }));
  });
  return { key, value: useSelector(read), setValue };
}
