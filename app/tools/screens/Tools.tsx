/*
 * Routes the tools area to the menu or to one of the tools, with an error boundary around them
 * all. The tools are separate lazy imports, whereas the menu is loaded with this module. When the
 * boundary is reset after a crash, the person lands on the menu.
 */
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { lazyScreen, type RouteEntry, Routes, useHistory } from "../../router";
import { TOOLS_ROOT } from "../../router/paths";
import {
  CALCULATOR_PATH,
  NETWORK_TEST_PATH,
  QR_CODES_PATH,
  TEMPERATURE_PATH,
  WEATHER_PATH,
  WEIGHT_SCALE_PATH,
} from "../paths";
import { TopLevelMenu } from "./TopLevelMenu";

/**
 * Like the other tools below, this module has a named export, which is wrapped as the default for
 * the lazy loader.
 */
const TemperatureContainer = lazyScreen(async () => ({
  default: (await import("./TemperatureContainer")).TemperatureContainer,
}));
const CalculatorTool = lazyScreen(async () => ({
  default: (await import("./calculator/CalculatorTool")).CalculatorTool,
}));
const QrCodes = lazyScreen(async () => ({
  default: (await import("./qrCodes/QrCodeContainer")).QrCodeContainerWithProvider,
}));
const WeatherContainer = lazyScreen(async () => ({
  default: (await import("./weather/WeatherContainer")).WeatherContainer,
}));
const PrinterNetworkTest = lazyScreen(async () => ({
  default: (await import("./PrinterNetworkTest")).PrinterNetworkTest,
}));
const WeightScale = lazyScreen(async () => ({
  default: (await import("./weightScale/WeightScale")).WeightScale,
}));

/**
 * The root comes last because the other paths begin with it; matched by prefix from the top, it
 * would otherwise hide them. A new tool belongs above it.
 */
const toolsRoutes: readonly RouteEntry[] = [
  { path: TEMPERATURE_PATH, component: TemperatureContainer },
  { path: CALCULATOR_PATH, component: CalculatorTool },
  { path: QR_CODES_PATH, component: QrCodes },
  { path: WEATHER_PATH, component: WeatherContainer },
  { path: NETWORK_TEST_PATH, component: PrinterNetworkTest },
  { path: WEIGHT_SCALE_PATH, component: WeightScale },
  { path: TOOLS_ROOT, component: TopLevelMenu },
];

const Tools = () => {
  const history = useHistory();
  // Replaces the entry instead of adding one, so going back doesn't lead straight into the tool
  // that crashed.
  return (
    <ErrorBoundary componentName="Tools" onReset={() => history.replace(TOOLS_ROOT)}>
      <Routes routes={toolsRoutes} />
    </ErrorBoundary>
  );
};

/**
 * The area imports this module without a wrapper, so the default export is required.
 */
export default Tools;
