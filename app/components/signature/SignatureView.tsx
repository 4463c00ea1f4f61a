import { type Ref, useImperativeHandle, useRef, useState } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { Drawing, type Stroke } from "../../platform/drawing";
import { type Place, usePen } from "../../platform/pen";
import { useKeptOpen } from "../useUnsaved";

export interface SignatureHandle {
  readonly getStrokes: () => readonly Stroke[];
  readonly clear: () => void;
}

interface Props {
  readonly ref?: Ref<SignatureHandle>;
  /** The strokes that are shown at first. */
  readonly lines?: readonly Stroke[];
  readonly lineWidth: number;
  readonly color: string;
  readonly changeable?: boolean;
  readonly accessibilityLabel: string;
  readonly onChange?: (strokes: readonly Stroke[]) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Takes what is drawn with a finger, a stylus or the mouse. */
export const SignatureView = ({
  ref,
  lines = [],
  lineWidth,
  color,
  changeable = true,
  accessibilityLabel,
  onChange,
  style,
}: Props) => {
  const [first] = useState(lines);
  const [strokes, setStrokes] = useState(first);
  useKeptOpen(strokes !== first);
  // In a ref, since it is read in the moment in which somebody is done, when several points may not have been drawn yet.
  const latest = useRef(first);
  const change = (next: readonly Stroke[]) => {
    latest.current = next;
    setStrokes(next);
    onChange?.(next);
  };
  useImperativeHandle(ref, () => ({ getStrokes: () => latest.current, clear: () => change([]) }));

  const touches = usePen(
    {
      begin: (place) => change([...latest.current, [toPoint(place)]]),
      goOn: (places) =>
        change([...latest.current.slice(0, -1), [...(latest.current.at(-1) ?? []), ...places.map(toPoint)]]),
    },
    changeable,
  );
  return (
    <View role="img" aria-label={accessibilityLabel} {...touches} style={[style, touches.style]}>
      <Drawing strokes={strokes} color={color} lineWidth={lineWidth} />
    </View>
  );
};

const round = (length: number): number => Math.round(length * 10) / 10;
const toPoint = ({ x, y }: Place) => [round(x), round(y)] as const;

/** What can be asked of the view. `save` takes the strokes at once, though the view may go in the same moment. */
export const SignatureViewRefFuncs = {
  save: async (view: SignatureHandle | null): Promise<{ readonly strokes: readonly Stroke[] }> => ({
    strokes: view?.getStrokes() ?? [],
  }),
  clear: async (view: SignatureHandle | null): Promise<void> => view?.clear(),
};
