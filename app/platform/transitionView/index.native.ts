import Animated from "react-native-reanimated";

/** A view whose transition styles move it, beside the script. */
export const TransitionView = Animated.View;
