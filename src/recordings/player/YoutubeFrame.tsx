const ID = /(?:[?&]v=|youtu\.be\/|\/(?:embed|live|shorts)\/)([\w-]{11})/;

/** A film from YouTube. Its own script is never loaded, so it brings its own controls. */
export function YoutubeFrame({
  url,
  autoPlay,
  className,
}: {
  url: string;
  autoPlay: boolean;
  className: string;
}) {
  const id = ID.exec(url)?.[1];
  if (!id) return null;
  return (
    <iframe
      className={className}
      title="YouTube"
      src={`https://www.youtube-nocookie.com/embed/${id}?rel=0&autoplay=${Number(autoPlay)}`}
      allow="autoplay; encrypted-media; fullscreen; picture-in-picture"
    />
  );
}
