import { useId } from "react";
import type { TintedPictureProps } from "./types";

export type * from "./types";

export const TintedPicture = ({ uri, width, height, matrix }: TintedPictureProps) => {
  const filter = useId();
  return (
    <svg aria-hidden width={width} height={height} style={{ position: "absolute", top: 0, left: 0 }}>
      <filter id={filter} x="0" y="0" width="1" height="1" colorInterpolationFilters="sRGB">
        <feColorMatrix values={matrix.flat().join(" ")} />
      </filter>
      <image href={uri} width={width} height={height} filter={`url(#${filter})`} />
    </svg>
  );
};
