/** The words of this feature that no table of a language has. */
export const texts = {
  RECORDS: 'Records',
  SOMETHING_WENT_WRONG: 'Something went wrong. Please try again.',

  // Photos
  TAKE_PHOTO: 'Take a photo',
  REMOVE_PHOTO: 'Remove this photo',
  NO_PHOTO_YET: 'There is no photo yet.',

  // Reviews
  REVIEWS: 'Vehicle reviews',
  REVIEW: 'Vehicle review',
  REVIEW_NEEDED: 'needed',
  REVIEW_OPEN: 'open',
  REVIEW_DONE: 'done',
  NO_REVIEWS: 'There are no reviews of your vehicles.',
  CANT_REVIEW_VEHICLE_REVIEW: 'This review is completed.',
  REVIEW_INTRODUCTION: 'Please look at your vehicle',
  REVIEW_PAUSE:
    'It takes some minutes. You can stop at any time and go on later: what you have sent is kept.',
  REVIEW_BEGIN: 'Begin',
  REVIEW_CHECKS: 'Check lists',
  REVIEW_CHECKS_HINT: 'Say what is in order.',
  REVIEW_PHOTOS: 'Photos',
  REVIEW_PHOTOS_HINT: 'Take those that are asked for.',
  REVIEW_DAMAGES: 'Damages',
  REVIEW_DAMAGES_HINT: 'If there are any, show them in photos of their own.',
  EMPTY_REVIEW: 'This review asks for nothing.',
  FINISH_REVIEW: 'Complete the review',
  FINISH_VEHICLE_REVIEW_CONFIRM: 'Complete this review? You can change nothing in it afterwards.',
  SEND_ANSWERS: 'Send the answers',
  REVIEW_PHOTO: 'Photo',
  ADD_DAMAGE_PHOTOS: 'Add photos',
  DAMAGES_HINT: 'Take up to ten photos: each damage from near, and once from further away.',
};
