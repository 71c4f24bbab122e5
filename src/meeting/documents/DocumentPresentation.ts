/** A page as the strip of pages shows it. */
export interface DocumentSlide {
  readonly slide_image_url: string;
  readonly width?: number;
  readonly height?: number;
}

/** A document that one person shows to all. */
export interface DocumentPresentation {
  readonly id: number;
  /** A participant. */
  readonly presenter_id: number;
  readonly drive_file_id: number;
  readonly filename?: string;
  /** The page's number, counted from 0. */
  readonly current_page: number;
  /** Where the picture of each page is. */
  readonly display_urls: readonly string[];
  readonly presentation_slides: readonly DocumentSlide[];
}
