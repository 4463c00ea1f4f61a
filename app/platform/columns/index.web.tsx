import { type RefObject, createContext, useContext, useLayoutEffect, useRef } from "react";
import { type DimensionValue, View, type ViewInstance } from "react-native";
import type { Columns } from "./types";

export type * from "./types";

const FrameContext = createContext<RefObject<ViewInstance | null>>({ current: null });

/** The frame has each width as a custom property, which the browser applies to all cells at once. */
const propertyOf = (column: string): string =>
  `--column-${column.replaceAll(/[^\w-]/g, (sign) => `_${sign.charCodeAt(0)}`)}`;

const STEP = 16;
const STEPS: Readonly<Record<string, number>> = { ArrowLeft: -STEP, ArrowRight: STEP };

export const ColumnsFrame: Columns["ColumnsFrame"] = ({ widths, ...rest }) => {
  const frame = useRef<ViewInstance>(null);
  const given = JSON.stringify(widths);
  useLayoutEffect(() => {
    const { style } = frame.current as unknown as HTMLElement;
    for (const [column, width] of Object.entries(JSON.parse(given) as typeof widths)) {
      const property = propertyOf(column);
      if (style.getPropertyValue(property) === "") style.setProperty(property, `${width}px`);
    }
  }, [given]);
  return (
    <FrameContext value={frame}>
      <View {...rest} ref={frame} />
    </FrameContext>
  );
};

export const ColumnCell: Columns["ColumnCell"] = ({ column, style, ...rest }) => (
  <View {...rest} style={[style, { width: `var(${propertyOf(column)})` as DimensionValue }]} />
);

export const ColumnHandle: Columns["ColumnHandle"] = ({
  column,
  minWidth,
  maxWidth,
  accessibilityLabel,
  onDragChange,
  ...rest
}) => {
  const frame = useContext(FrameContext);
  const handle = useRef<ViewInstance>(null);
  const drag = useRef<{ readonly x: number; readonly width: number } | null>(null);

  const getStyle = () => (frame.current as unknown as HTMLElement).style;
  const getWidth = () => Number.parseFloat(getStyle().getPropertyValue(propertyOf(column)));
  const setWidth = (width: number) => {
    const allowed = Math.max(minWidth, Math.min(maxWidth, width));
    getStyle().setProperty(propertyOf(column), `${allowed}px`);
    (handle.current as unknown as HTMLElement).ariaValueNow = String(Math.round(allowed));
  };
  const end = () => {
    drag.current = null;
    onDragChange(false);
  };

  return (
    <View
      {...rest}
      ref={handle}
      tabIndex={0}
      // React Native's list of roles lacks the one for what moves between two things.
      {...({ role: "separator" } as object)}
      aria-label={accessibilityLabel}
      aria-valuemin={minWidth}
      aria-valuemax={maxWidth}
      onFocus={() => setWidth(getWidth())}
      onKeyDown={(event) => {
        const step = STEPS[event.nativeEvent.key];
        if (step === undefined) return;
        event.preventDefault();
        setWidth(getWidth() + step);
      }}
      onPointerDown={({ nativeEvent }) => {
        const { pointerId, clientX } = nativeEvent as unknown as PointerEvent;
        (handle.current as unknown as HTMLElement).setPointerCapture(pointerId);
        drag.current = { x: clientX, width: getWidth() };
        onDragChange(true);
      }}
      onPointerMove={({ nativeEvent }) => {
        const { clientX } = nativeEvent as unknown as PointerEvent;
        if (drag.current) setWidth(drag.current.width + clientX - drag.current.x);
      }}
      onPointerUp={end}
      onPointerCancel={end}
      style={[rest.style, { touchAction: "none", cursor: "col-resize" } as object]}
    />
  );
};
