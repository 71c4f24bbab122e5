/** By the English text, as it stands where the request is refused. */
export const fr: Readonly<Record<string, string>> = {
  // Signing in, and one's own account
  'Please sign in first.': "Veuillez d'abord vous connecter.",
  'Enter your password first.': "Veuillez d'abord saisir votre mot de passe.",
  'The current password is not correct.': 'Le mot de passe actuel est incorrect.',
  'Too many attempts, please try again later.': 'Trop de tentatives. Veuillez réessayer plus tard.',
  'This link has expired.': 'Ce lien a expiré.',
  'This link has expired or was already used. Request a new one.':
    'Ce lien a expiré ou a déjà été utilisé. Veuillez en demander un nouveau.',
  'The session has ended.': 'La session est terminée.',
  'This page belongs to a session that has ended.': 'Cette page appartient à une session terminée.',
  'This page is out of date. Load it again.': "Cette page n'est plus à jour. Veuillez la recharger.",
  'This page is out of date. Go back and load it again.':
    "Cette page n'est plus à jour. Veuillez revenir en arrière et la recharger.",
  'An account with this email address already exists.': 'Un compte avec cette adresse e-mail existe déjà.',
  'This email address is already in use.': 'Cette adresse e-mail est déjà utilisée.',
  'This is not an email address.': "Ce n'est pas une adresse e-mail.",
  'This username is not available.': "Ce nom d'utilisateur n'est pas disponible.",
  'There is no company at this address.': "Il n'y a pas d'entreprise à cette adresse.",
  'Your company decides whether security codes are used.':
    "C'est votre entreprise qui décide si des codes de sécurité sont utilisés.",
  'The site decides whether security codes are used.':
    "C'est le site qui décide si des codes de sécurité sont utilisés.",
  'You have too many phone numbers.': 'Vous avez trop de numéros de téléphone.',
  'Someone else has registered this phone number.':
    'Ce numéro de téléphone est déjà enregistré par une autre personne.',
  'A phone number begins with "+" and the country code.':
    'Un numéro de téléphone commence par "+" et l\'indicatif du pays.',
  'An access code consists of digits.': "Un code d'accès ne contient que des chiffres.",
  'This access code is already in use.': "Ce code d'accès est déjà utilisé.",
  'This access code can’t be used any more.': "Ce code d'accès ne peut plus être utilisé.",
  'This passcode can’t be used.': "Ce code d'accès ne peut pas être utilisé.",
  'The music needs a name without special characters.':
    'La musique doit porter un nom sans caractères spéciaux.',
  'Only MP3 and WAV files are supported.': 'Seuls les fichiers MP3 et WAV sont pris en charge.',

  // Meetings
  'There is no meeting with this access code.': "Aucune réunion n'a ce code d'accès.",
  'There is no such meeting.': "Cette réunion n'existe pas.",
  'You have no such meeting.': "Cette réunion n'est pas l'une des vôtres.",
  'This meeting asks for a passcode.': "Cette réunion demande un code d'accès.",
  'This passcode is not correct.': "Ce code d'accès est incorrect.",
  'This meeting is over.': 'Cette réunion est terminée.',
  'This meeting is over, or you are not invited any more.':
    "Cette réunion est terminée, ou vous n'y êtes plus invité.",
  'This meeting has begun.': 'Cette réunion a commencé.',
  'This time has passed.': 'Cette heure est passée.',
  'This series has no upcoming meetings.': "Cette série n'a plus de réunions à venir.",
  'A recurring meeting can’t become a single one.':
    'Une réunion périodique ne peut pas devenir une réunion unique.',
  'A meeting can’t have this duration.': 'Une réunion ne peut pas avoir cette durée.',
  'A webinar needs an access code of its own.': "Un webinaire doit avoir son propre code d'accès.",
  'One of these numbers can’t be used for meetings. Choose another one.':
    "L'un de ces numéros ne peut pas servir aux réunions. Veuillez en choisir un autre.",
  'This number can’t be used to call a person. Choose another one.':
    'Ce numéro ne permet pas de vous appeler. Veuillez en choisir un autre.',
  'Only the organizer of the meeting can do that.': "Seul l'organisateur de la réunion peut faire cela.",
  'Only a moderator can do that.': 'Seul un modérateur peut faire cela.',
  'The moderators decide that.': 'Ce sont les modérateurs qui en décident.',
  'You have not been admitted yet.': "Vous n'avez pas encore été admis.",
  'You were removed from this meeting.': 'Vous avez été retiré de cette réunion.',
  'You were not in this meeting.': "Vous n'avez pas participé à cette réunion.",
  'You are not in this meeting.': "Vous n'êtes pas dans cette réunion.",
  'This meeting is recorded already.': "Cette réunion est déjà en cours d'enregistrement.",
  'Private chat is not allowed here.': 'Les messages privés ne sont pas autorisés ici.',
  'You may not write there.': 'Vous ne pouvez pas écrire ici.',
  'You may not share files here.': 'Vous ne pouvez pas partager de fichiers ici.',
  'Guests have shared too many files in this meeting.':
    'Les invités ont partagé trop de fichiers dans cette réunion.',
  'The rooms are closing.': 'Les salles sont en cours de fermeture.',
  'Breakout rooms are open.': 'Des sous-groupes sont ouverts.',
  'A one-on-one meeting is open.': 'Un tête-à-tête est en cours.',
  'Please answer all questions.': 'Veuillez répondre à toutes les questions.',
  'Registration for this webinar has closed.': 'Les inscriptions à ce webinaire sont closes.',
  'You may not watch this stream.': 'Vous ne pouvez pas regarder cette diffusion.',

  // Files and recordings
  'The file is empty.': 'Le fichier est vide.',
  'The file is too large.': 'Le fichier est trop volumineux.',
  'File is required.': 'Veuillez choisir un fichier.',
  'Choose the file again.': 'Veuillez choisir à nouveau le fichier.',
  'This upload has expired. Choose the file again.':
    "L'envoi a expiré. Veuillez choisir à nouveau le fichier.",
  'The file has not arrived.': "Le fichier n'est pas arrivé.",
  'This type of file is not supported': "Ce type de fichier n'est pas pris en charge",
  'This file is not a picture.': "Ce fichier n'est pas une image.",
  'Choose a PNG, JPEG or GIF picture.': 'Veuillez choisir une image PNG, JPEG ou GIF.',
  'The picture is larger than 10 MB.': "L'image dépasse 10 Mo.",
  'This file is not ready.': "Ce fichier n'est pas encore prêt.",
  'This file is no longer shared.': "Ce fichier n'est plus partagé.",
  'This file has been deleted in the meantime.': 'Ce fichier a été supprimé entre-temps.',
  'This document is gone.': "Ce document n'existe plus.",
  'Your drive is full. Permanently delete files to make room.':
    'Votre Drive est plein. Supprimez définitivement des fichiers pour faire de la place.',
  'You have no such recording.': "Cet enregistrement n'existe pas.",
  'This recording is still running.': "L'enregistrement est encore en cours.",
  'There is no transcript of this meeting.': "Cette réunion n'a pas de transcription.",

  // Contacts and chat
  'A contact with this email already exists.': 'Un contact avec cette adresse e-mail existe déjà.',
  'This contact does not exist.': "Ce contact n'existe pas.",
  'This contact is not in your address book.': "Ce contact n'est pas dans votre carnet d'adresses.",
  'Some of these contacts do not exist.': "Certains de ces contacts n'existent pas.",
  'There is a group with this name already.': 'Un groupe porte déjà ce nom.',
  'This group does not exist.': "Ce groupe n'existe pas.",

  // Podcasts
  'The show that you requested does not exist.': "L'émission que vous avez demandée n'existe pas.",
  'The episode does not exist.': "Cet épisode n'existe pas.",
  'This is not your show.': "Cette émission n'est pas la vôtre.",
  'You have already left a review for this show.': 'Vous avez déjà donné votre avis sur cette émission.',

  'A podcast needs a title.': 'Un podcast doit avoir un titre.',
  'Must enter a title': 'Veuillez saisir un titre',
  'The URL you entered is invalid.': "L'URL saisie n'est pas valide.",

  // Administration
  'Name is required.': 'Le nom est obligatoire.',
  'Name can not be blank': 'Veuillez saisir un nom',
  'Code is required.': 'Le code est obligatoire.',
  'A phone number has between 4 and 14 digits.': 'Un numéro de téléphone comporte de 4 à 14 chiffres.',
  'A number has between 6 and 15 digits.': 'Un numéro comporte de 6 à 15 chiffres.',
  'There must be room for at least one host.': 'Il faut prévoir au moins un hôte.',
  'The address must begin with https://': "L'adresse doit commencer par https://",
  'Only an administrator can do that.': 'Seul un administrateur peut faire cela.',
  'Only an administrator of this company can do that.':
    'Seul un administrateur de cette entreprise peut faire cela.',
  'Only a reseller administrator can do that.': 'Seul un administrateur revendeur peut faire cela.',
  'A host with this email address already exists.': 'Un hôte avec cette adresse e-mail existe déjà.',
  'You cannot delete your own account here.': 'Vous ne pouvez pas supprimer votre propre compte ici.',
  'Another administrator has to change your own role.':
    'Votre propre rôle doit être modifié par un autre administrateur.',
  'Change your own email address in your settings.':
    'Modifiez votre propre adresse e-mail dans vos paramètres.',
  'There are no hosts in this file.': "Ce fichier ne contient pas d'hôtes.",
  'Another file is being processed. Wait until it is done.':
    'Un autre fichier est en cours de traitement. Veuillez patienter.',
  'Choose a country.': 'Veuillez choisir un pays.',
  'Choose a company.': 'Veuillez choisir une entreprise.',
  'Enter an amount.': 'Veuillez saisir un montant.',
  'Enter a number and its country.': 'Veuillez saisir un numéro et son pays.',
  'Enter the country with two letters, such as "US".':
    'Veuillez indiquer le pays par deux lettres, par exemple "FR".',
  'Enter the color like this: #3355aa.': 'Veuillez saisir la couleur sous cette forme\u00a0: #3355aa.',
  'This number is in the list already.': 'Ce numéro figure déjà dans la liste.',
  'This code exists already.': 'Ce code existe déjà.',
  'There is no such promo code.': "Ce code promo n'existe pas.",
  'A host can have one plan only.': "Un hôte ne peut avoir qu'un seul plan.",
  'A plan can only become another plan.': 'Un plan ne peut être remplacé que par un autre plan.',
  'This is not a valid card number.': "Ce numéro de carte n'est pas valide.",
  'The card has expired, or the date is not valid.': "La carte a expiré, ou la date n'est pas valide.",
  'The security code has three or four digits.': 'Le code de sécurité comporte trois ou quatre chiffres.',
  'The card company doesn’t know this card. Enter it again.':
    "L'émetteur ne connaît pas cette carte. Veuillez la saisir à nouveau.",
  'There is no card on file.': "Aucune carte n'est enregistrée.",
  'Only the company itself can change its card.': "Seule l'entreprise elle-même peut changer sa carte.",
};
