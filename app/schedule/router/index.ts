export { AnimatedRouter } from "./AnimatedRouter";
export { AnimationStyle } from "./moves";
export type { ScheduleRoute } from "./openScreens";
export { SlidingContent } from "./SlidingContent";
export { useAnimatedRouter } from "./useAnimatedRouter";
