/*
 * Draws a few fixed cards in a grid whose breakpoints are set by hand, as a sandbox entry without
 * state.
 */
import { Surface, Text } from "../../../components";
import { ResponsiveGrid } from "../../../components/ResponsiveGrid";
import type { SandboxEntry } from "../types";

/**
 * The text of a card is also its key, so two equal texts here would collide.
 */
const CARDS = ["Lunch", "Dinner", "Cold store", "Opening", "Closing"];

const ResponsiveGridSandbox = () => (
  <ResponsiveGrid
    data={CARDS}
    keyExtractor={(card) => card}
    breakpoints={{ 0: 1, 320: 2, 480: 3 }}
    cellStyle={{ padding: 4 }}
    renderItem={(card) => (
      <Surface style={{ padding: 16 }}>
        <Text>{card}</Text>
      </Surface>
    )}
  />
);

const responsiveGrid: SandboxEntry = { name: "Responsive Grid", components: { ResponsiveGridSandbox } };

export default responsiveGrid;
