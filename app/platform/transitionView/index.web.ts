/** A view whose transition styles move it: a browser's views all do. */
export { View as TransitionView } from "react-native";
