/** Categories as podcast directories name them: a feed with another one is refused there. */
const NAMES = [
  'Arts',
  'Business',
  'Comedy',
  'Education',
  'Fiction',
  'Government',
  'Health & Fitness',
  'History',
  'Kids & Family',
  'Leisure',
  'Music',
  'News',
  'Religion & Spirituality',
  'Science',
  'Society & Culture',
  'Sports',
  'TV & Film',
  'Technology',
  'True Crime',
];

export const categories = NAMES.map((name, index) => ({ id: index + 1, name, unlisted: false }));
export const categoryName = (id: number | null) => categories.find((category) => category.id === id)?.name;
