/*
 * Draws lamps, a steaming pot, a board with food, a stack and the counter itself, in the
 * coordinates of `Scene`. The counter's front and top edge come last and cover what reaches down
 * to them.
 */
import { G, Path } from "react-native-svg";
import { useInks } from "./inks";
import { Scene } from "./Scene";

/** A kitchen counter with what is being cooked, below two lamps. */
export const Counter = () => {
  // The second lamp is the first one moved by 60 to the right and 14 up, in cord, shade and bulb
  // alike, so a change to one belongs in both. The front is 472 wide, and its lines at 138, 256
  // and 374 cut it into four doors of 118. The board ends at 150, just where the top edge begins.
  const inks = useInks();
  return (
    <Scene>
      <Path d="M206 0V46M266 0V32" stroke={inks.line} strokeWidth={2} />
      <Path
        d="M206 44c-14 0-21 9-23 19h46c-2-10-9-19-23-19ZM266 30c-14 0-21 9-23 19h46c-2-10-9-19-23-19Z"
        fill={inks.lamp}
      />
      <Path d="M196 63h20a10 5 0 0 1-20 0ZM256 49h20a10 5 0 0 1-20 0Z" fill={inks.bulb} />

      <G strokeLinecap="round" fill="none">
        <Path d="M54 110q-6-8 0-15t0-14M72 108q-6-8 0-15t0-14" stroke={inks.steam} strokeWidth={4} />
        <Path d="M42 130h42v13H42Z" fill={inks.steel} stroke={inks.steel} strokeWidth={12} />
        <Path d="M34 119h58M90 132h9M36 132h-9" stroke={inks.steelShade} strokeWidth={6} />

        <Path d="M150 146h108" stroke={inks.wood} strokeWidth={8} />
        <Path d="M172 133v.1" stroke={inks.red} strokeWidth={20} />
        <Path d="M190 142c0-14 10-18 18-14 8-6 20 0 18 14Z" fill={inks.green} />
        <Path
          d="M168 125l4 3 4-3M200 140c2-6 6-8 10-8M216 140c0-4-2-6-4-7"
          stroke={inks.greenShade}
          strokeWidth={2.5}
        />
      </G>

      <Path
        d="M430 144h52l-6 6h-40ZM430 137h52l-6 6h-40ZM430 130h52l-6 6h-40Z"
        fill={inks.furniture}
        stroke={inks.furnitureShade}
      />
      <Path d="M20 160h472v40H20Z" fill={inks.furniture} />
      <Path d="M20 163h472M138 174v26M256 174v26M374 174v26" stroke={inks.furnitureShade} strokeWidth={4} />
      <Path d="M13 155h486" stroke={inks.line} strokeWidth={10} strokeLinecap="round" />
    </Scene>
  );
};
