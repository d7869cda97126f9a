/** A landscape in one hue, where a club would have a photograph. */
export const coverPicture = (hue: number) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 400" width="640" height="400">
<rect width="640" height="400" fill="hsl(${hue} 45% 78%)"/>
<circle cx="490" cy="110" r="46" fill="hsl(${hue} 70% 92%)"/>
<path d="M0 290 150 150l130 110 120-90 240 160v70H0z" fill="hsl(${hue} 35% 48%)"/>
<path d="M0 340q160-60 320-10t320-20v90H0z" fill="hsl(${hue} 40% 32%)"/>
</svg>`,
    ],
    { type: 'image/svg+xml' },
  );
