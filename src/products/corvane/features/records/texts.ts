/** The words of this feature that no table of a language has. */
export const texts = {
  RECORDS: 'Records',
  SOMETHING_WENT_WRONG: 'Something went wrong. Please try again.',
};
