/*
 * Draws shares as a ring in SVG, with a legend hung on the chart as a separate component. The data
 * pass through d3's pie layout, which turns values into angles, and then through an arc generator,
 * which turns angles into path strings. Entries without a positive number get no slice, and when
 * no slice is left a full grey ring is drawn instead. The legend reads the same kind of data but
 * shows those entries too.
 */
import { arc, type PieArcDatum, pie } from "d3-shape";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import Svg, { Path } from "react-native-svg";
import { Text } from "../../../components";
import { KEEPS_COLORS, useAppTheme } from "../../../components/theme";
import type { PieSlice } from "./stats";

interface Props {
  readonly data: readonly PieSlice[];
  /** In percent of the radius, such as "85%". */
  readonly innerRadius: string;
  /**
   * In radians, for slices whose own arc.padAngle is 0. A slice of 1% spans about 0.063, so a gap
   * of 0.08 is cut to 0.021. A lone slice gets none.
   */
  readonly padAngle: number;
  readonly styles?: StyleProp<ViewStyle>;
}

/**
 * In units of the viewBox, which runs from -50 to 50 on both axes because d3 draws arcs around the
 * origin. The size on screen comes from the styles.
 */
const RADIUS = 50;

/** A value of "--" could not be computed and gets no slice. */
const valueOf = ({ value }: PieSlice): number => (typeof value === "number" && value > 0 ? value : 0);

/**
 * Without sort(null), d3 would put the largest slice first and no longer follow the order of the
 * data. Values need not add up to 100: three of 33.33 still get a third of the circle each.
 */
const layOut = pie<PieSlice>().value(valueOf).sort(null);

/** Has no accessible name, since the legend beside it says the same in words. */
export const PieChart = ({ data, innerRadius, padAngle, styles: style }: Props) => {
  const { colors } = useAppTheme();
  // parseFloat stops at the percent sign, so "85%" gives 50 * 85 / 100 = 42.5.
  const inner = (RADIUS * Number.parseFloat(innerRadius)) / 100;
  const draw = arc<PieArcDatum<PieSlice>>().innerRadius(inner).outerRadius(RADIUS);
  // d3 lays out zero values too, as arcs without width. They must go before slices.length is read,
  // since both the grey ring and the gaps depend on how many slices can be seen.
  const slices = layOut([...data]).filter((slice) => slice.value > 0);
  const ring = { startAngle: 0, endAngle: 2 * Math.PI, padAngle: 0 } as PieArcDatum<PieSlice>;
  // The gap beside a slice is at most a third of it, so that it never swallows a thin one.
  const gapOf = ({ data: slice, startAngle, endAngle }: PieArcDatum<PieSlice>) =>
    slices.length > 1 ? Math.min(slice.arc.padAngle || padAngle, (endAngle - startAngle) / 3) : 0;
  return (
    <View aria-hidden style={[styles.chart, style]}>
      <Svg width="100%" height="100%" viewBox={`${-RADIUS} ${-RADIUS} ${2 * RADIUS} ${2 * RADIUS}`}>
        {slices.length === 0 && <Path d={draw(ring) ?? ""} fill={colors.gray100} />}
        {slices.map((slice) => (
          <Path
            key={slice.data.key}
            d={draw({ ...slice, padAngle: gapOf(slice) }) ?? ""}
            fill={slice.data.svg.fill}
          />
        ))}
      </Svg>
    </View>
  );
};

interface LegendProps {
  readonly data: readonly PieSlice[];
  readonly orientation?: "HORIZONTAL" | "VERTICAL";
}

const Legend = ({ data, orientation = "VERTICAL" }: LegendProps) => (
  <View style={orientation === "HORIZONTAL" ? styles.row : styles.column}>
    {data.map(({ key, svg, value, text }) => (
      <LegendKey key={key} color={svg.fill} percentage={value} text={text} orientation={orientation} />
    ))}
  </View>
);

interface LegendKeyProps {
  readonly color: string;
  readonly orientation: NonNullable<LegendProps["orientation"]>;
  readonly percentage: number | string;
  readonly text: string;
}

const LegendKey = ({ color, orientation, percentage, text }: LegendKeyProps) => {
  const share = <Text style={styles.share}>{`${percentage}%`}</Text>;
  const label = (
    <View style={styles.label}>
      <Text aria-hidden style={[{ color }, KEEPS_COLORS]}>
        ⬤
      </Text>
      <Text>{`${text}  `}</Text>
    </View>
  );
  return (
    <View style={orientation === "HORIZONTAL" ? styles.stacked : styles.label}>
      {label}
      {share}
    </View>
  );
};

// Has to stay below Legend, a const that can't be read before its own line has run.
PieChart.Legend = Legend;

const styles = StyleSheet.create({
  chart: { aspectRatio: 1 },
  column: { justifyContent: "space-between", gap: 12 },
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", gap: 16 },
  label: { flexDirection: "row", alignItems: "center", gap: 8 },
  stacked: { alignItems: "center", gap: 4 },
  share: { fontWeight: "600" },
});
